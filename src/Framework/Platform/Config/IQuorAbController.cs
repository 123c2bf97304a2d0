namespace Twinsight.Framework.Platform;

/// <summary>Provides the player's groups in A/B tests.</summary>
public interface IQuorAbProvider
{
    /// <summary>Returns the player's group in a test; empty or null if the player has none.</summary>
    string? GetGroup(string testName);

    /// <summary>Returns the player's group in the test that has the same name as the enum; the enum's value 0 if the player has none.</summary>
    T GetGroup<T>() where T : struct, Enum;
}

/// <summary>Provides the player's A/B groups after all tests have started. Reading a group before that throws an exception.</summary>
public interface IQuorAbController : IQuorAbProvider
{
    /// <summary>Raised each time the device reports the player's group in a test, with the name of the test and the group.</summary>
    event Action<string, string>? GroupUpdated;

    /// <summary>Raised each time a group has been received, with all groups of the player.</summary>
    event Action<string[]>? ActualGroupsUpdated;

    /// <summary>Occurs when all tests have started. Groups can be read from then on.</summary>
    OneTimeEvent AllTestsStarted { get; }

    /// <summary>All groups of the player.</summary>
    string[] ActualGroups { get; }

    /// <summary>Whether the player has a group in the test.</summary>
    bool IsGroup(string testName);

    /// <summary>Gets the player's group in the test with the same name as the enum. Returns false if there is none or the enum doesn't contain it.</summary>
    bool TryGetGroup<T>(out T group) where T : struct, Enum;

    bool TryGetGroup(string testName, out string? group);

    /// <summary>Starts the tests.</summary>
    void Initialize();
}

/// <summary>Thrown when a group is read before the A/B tests have started.</summary>
public sealed class QuorAbInitializationException(string message) : Exception(message);

/// <summary>The source of the groups for an A/B controller.</summary>
public interface IQuorInternalAbController : IQuorAbProvider
{
    /// <summary>Called with the name of a test and the player's group; the group is empty if the player has none.</summary>
    Action<string, string>? GroupUpdated { get; set; }

    /// <summary>Called once, after the groups of all tests have been reported.</summary>
    Action? AllTestsStarted { get; set; }

    void StartAbTests(IReadOnlyList<string> tests);
}
