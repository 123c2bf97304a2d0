namespace Twinsight.Framework.Platform;

/// <summary>Tells which group of an A/B test the player is in.</summary>
public interface IQuorAbProvider
{
    /// <summary>The name of the group; empty or null when the player has none in this test.</summary>
    string? GetGroup(string testName);

    /// <summary>The group of the test that is named like the enumeration; its member 0 when there is none.</summary>
    T GetGroup<T>() where T : struct, Enum;
}

/// <summary>Knows the player's groups as soon as all A/B tests have started; asking earlier is an error.</summary>
public interface IQuorAbController : IQuorAbProvider
{
    /// <summary>Raised with a test and its group.</summary>
    event Action<string, string>? GroupUpdated;

    /// <summary>Raised with all groups that the player is in.</summary>
    event Action<string[]>? ActualGroupsUpdated;

    /// <summary>From now on groups can be asked for.</summary>
    Moment AllTestsStarted { get; }

    /// <summary>All groups that the player is in.</summary>
    string[] ActualGroups { get; }

    /// <summary>Whether the player has a group in that test.</summary>
    bool IsGroup(string testName);

    /// <summary>False when the player has no group in that test, or one that the enumeration does not know.</summary>
    bool TryGetGroup<T>(out T group) where T : struct, Enum;

    bool TryGetGroup(string testName, out string? group);

    /// <summary>Starts the tests.</summary>
    void Initialize();
}

/// <summary>Says that a group was asked for before it was known.</summary>
public sealed class QuorAbInitializationException(string message) : Exception(message);

/// <summary>Where a controller gets the groups from.</summary>
public interface IQuorInternalAbController : IQuorAbProvider
{
    /// <summary>Called with a test and its group, which is empty for a test without one.</summary>
    Action<string, string>? GroupUpdated { get; set; }

    /// <summary>Called once, when every test has been told.</summary>
    Action? AllTestsStarted { get; set; }

    void StartAbTests(IReadOnlyList<string> tests);
}
