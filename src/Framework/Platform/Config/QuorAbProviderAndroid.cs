/*
 * Caches the groups that the device's module reports and passes them to the callbacks.
 * StartAbTests registers OnMessage and starts the module; each "EABTestUpdated" message then
 * updates the cache. The first one also raises AllTestsStarted, so both callbacks must be set
 * before the start.
 */
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Gets the player's A/B groups from the device's module, which sends all of them in one message.</summary>
public sealed class QuorAbProviderAndroid : IQuorInternalAbController
{
    private readonly Dictionary<string, string> _groups = [];
    private IReadOnlyList<string> _tests = [];
    private bool _isAllStarted;

    public Action<string, string>? GroupUpdated { get; set; }
    public Action? AllTestsStarted { get; set; }

    public void StartAbTests(IReadOnlyList<string> tests)
    {
        _tests = tests;
        // Register before starting the tests, so that no answer is missed.
        QuorDispatcherAndroid.RegisterListener(OnMessage);
        if (QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V3_16)) CallStatic(AndroidModule.Ab, "AbTestInit");
        else CallStatic(AndroidModule.Ab, "AbTestInit", $$"""{"logs":{{ELog.IsLog(QuorAbController.Tag)}}}""");
    }

    /// <summary>
    /// A cached empty group counts as known. Only tests without an entry are asked from the module,
    /// and that answer isn't cached.
    /// </summary>
    public string GetGroup(string testName) =>
        _groups.TryGetValue(testName, out var known) ? known : CallStatic<string>(AndroidModule.Ab, "GetAbTestGroup", testName);

    public T GetGroup<T>() where T : struct, Enum => NativeMessage.TryName(GetGroup(typeof(T).Name), out T group) ? group : default;

    private void OnMessage(string message, string data)
    {
        if (message != "EABTestUpdated") return;
        var groups = NativeMessage.Read<Dictionary<string, string?>>(data) ?? throw new InvalidDataException("The A/B module sent no groups.");
        foreach (var (test, group) in groups) UpdateGroup(test, group ?? "");
        // Registered tests without an entry get an empty group: with tests A and B and the data
        // {"A":"x"}, B is reported as "".
        for (int i = _tests.Count - 1; i >= 0; i--)
            if (!_groups.ContainsKey(_tests[i])) UpdateGroup(_tests[i], "");
        if (_isAllStarted) return;
        // Set before the callback, so that a message arriving during it can't raise it again.
        _isAllStarted = true;
        AllTestsStarted?.Invoke();
    }

    private void UpdateGroup(string test, string group)
    {
        _groups[test] = group;
        GroupUpdated?.Invoke(test, group);
    }
}
