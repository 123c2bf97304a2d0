/*
 * Answers lookups from Groups, which is keyed by enum type: the methods that take a name and the
 * generic ones both rely on GetGroup, which compares the type's short name.
 */
namespace Twinsight.Game.Tests;

/// <summary>A fake A/B test controller whose tests have all started. The player is only in the given groups.</summary>
internal sealed class StartedTests : IQuorAbController
{
    public StartedTests() => AllTestsStarted.Raise();

    /// <summary>
    /// Handlers are dropped, so subscribers are never called.
    /// </summary>
    public event Action<string, string>? GroupUpdated { add { } remove { } }

    public event Action<string[]>? ActualGroupsUpdated { add { } remove { } }

    public Dictionary<Type, object> Groups { get; } = [];

    public OneTimeEvent AllTestsStarted { get; } = new();

    public string[] ActualGroups => [.. Groups.Values.Select(group => $"{group}")];

    public string? GetGroup(string testName) => Groups.FirstOrDefault(group => group.Key.Name == testName).Value?.ToString();

    public T GetGroup<T>() where T : struct, Enum => TryGetGroup(out T group) ? group : default;

    public bool IsGroup(string testName) => TryGetGroup(testName, out _);

    /// <summary>
    /// Without an entry GetGroup returns null, TryParse fails and group is the enum's default,
    /// which the generic GetGroup also returns.
    /// </summary>
    public bool TryGetGroup<T>(out T group) where T : struct, Enum => Enum.TryParse(GetGroup(typeof(T).Name), out group);

    public bool TryGetGroup(string testName, out string? group) => (group = GetGroup(testName)) != null;

    public void Initialize() { }
}
