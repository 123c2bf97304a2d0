namespace Twinsight.Framework.Platform;

/// <summary>Registers and starts the game's A/B tests, and keeps the player's groups.</summary>
[ELog(Tag)]
public class QuorAbController : IQuorAbController
{
    public const string Tag = "[ab]";

    private readonly List<string> _tests = [];
    private readonly Dictionary<string, string> _actualGroups = [];
    private IQuorInternalAbController? _provider;
    private bool _isInitialized;

    public QuorAbController() => AllTestsStarted.Then(() => OnAllTestsStarted());

    public event Action<string, string>? GroupUpdated;
    public event Action<string[]>? ActualGroupsUpdated;

    public OneTimeEvent AllTestsStarted { get; } = new();

    public string[] ActualGroups => [.. _actualGroups.Values.Where(group => group.Length > 0)];

    public void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        QuorAppInfo.RunWhenAllowed(Start);
    }

    public string? GetGroup(string testName)
    {
        if (!AllTestsStarted.HasHappened) throw new QuorAbInitializationException("Application needs to wait for event AllTestsStarted");
        if (_actualGroups.TryGetValue(testName, out var known)) return known;
        var group = _provider?.GetGroup(testName);
        if (string.IsNullOrEmpty(group)) return null;
        _actualGroups.Add(testName, group);
        ActualGroupsUpdated?.Invoke(ActualGroups);
        return group;
    }

    public T GetGroup<T>() where T : struct, Enum => TryGetGroup(out T group) ? group : default;

    public bool IsGroup(string testName) => TryGetGroup(testName, out _);

    public bool TryGetGroup<T>(out T group) where T : struct, Enum => NativeMessage.TryName(GetGroup(typeof(T).Name), out group);

    public bool TryGetGroup(string testName, out string? group) => !string.IsNullOrEmpty(group = GetGroup(testName));

    /// <summary>Registers a test. Call this in <see cref="OnInitialize"/>; tests added later are not started.</summary>
    protected void AddTest(string testName) => _tests.Add(testName);

    /// <summary>Registers the test that has the same name as the enum of its groups.</summary>
    protected void AddTest<T>() where T : struct, Enum => AddTest(typeof(T).Name);

    protected void AddTests(IEnumerable<string> testNames) => _tests.AddRange(testNames);

    /// <summary>Returns the group of non-participants for each test.</summary>
    public virtual IReadOnlyDictionary<string, string> GetMockGroups() => new Dictionary<string, string>();

    /// <summary>Override this to register the tests.</summary>
    protected virtual void OnInitialize() { }

    /// <summary>Called when all tests have started, before any other listener.</summary>
    protected virtual void OnAllTestsStarted() { }

    private void Start()
    {
        _provider = new QuorAbProviderAndroid { GroupUpdated = OnGroupUpdated, AllTestsStarted = AllTestsStarted.Raise };
        OnInitialize();
        _provider.StartAbTests(_tests);
    }

    private void OnGroupUpdated(string test, string group)
    {
        _actualGroups[test] = group;
        GroupUpdated?.Invoke(test, group);
        ActualGroupsUpdated?.Invoke(ActualGroups);
    }
}
