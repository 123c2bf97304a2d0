namespace Twinsight.Framework.Platform;

/// <summary>The base of A/B test providers that determine the player's group for each test separately, at once or later.</summary>
public abstract class QuorAbProviderBase : IQuorInternalAbController
{
    private readonly Dictionary<string, string> _groups = [];
    private readonly List<string> _notStarted = [];
    private bool _isAllStarted;

    public Action<string, string>? GroupUpdated { get; set; }
    public Action? AllTestsStarted { get; set; }

    public void StartAbTests(IReadOnlyList<string> tests)
    {
        _notStarted.AddRange(tests);
        foreach (string test in tests)
        {
            if (GetGroup(test) is { Length: > 0 } group) OnTestStarted(test, group);
            else WaitForGroup(test);
        }
        CheckAllStarted();
    }

    public string? GetGroup(string testName) => _groups.TryGetValue(testName, out var known) ? known : _groups[testName] = InternalGetGroup(testName);

    public T GetGroup<T>() where T : struct, Enum => NativeMessage.TryName(GetGroup(typeof(T).Name), out T group) ? group : default;

    /// <summary>Returns the group, or an empty text if it isn't known yet.</summary>
    protected abstract string InternalGetGroup(string testName);

    /// <summary>Waits for the group of a test, and calls <see cref="OnTestStarted"/> as soon as it is known.</summary>
    protected abstract void WaitForGroup(string testName);

    protected void OnTestStarted(string test, string group)
    {
        _groups[test] = group;
        GroupUpdated?.Invoke(test, group);
        _notStarted.Remove(test);
        CheckAllStarted();
    }

    private void CheckAllStarted()
    {
        if (_isAllStarted || _notStarted.Count > 0) return;
        _isAllStarted = true;
        AllTestsStarted?.Invoke();
    }
}
