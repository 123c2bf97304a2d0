namespace Twinsight.Framework.Tests.Platform;

public sealed class AbTestsTests : DeviceTest
{
    private readonly List<string> _told = [];

    private enum colour { none, red, blue }

    private enum size { small, large }

    [Fact]
    public void Every_test_has_a_group_or_none_before_the_game_goes_on()
    {
        var tests = Start("4.18");
        Assert.Throws<QuorAbInitializationException>(() => tests.GetGroup<colour>());
        tests.Initialize();
        Assert.Equal(["init"], _told);
        _told.Clear();
        tests.GroupUpdated += (test, group) => _told.Add($"{test}={group}");
        tests.AllTestsStarted += () => _told.Add("all started");

        Tell("""{"size":"large","other":"x"}""");
        Assert.Equal(["size=large", "other=x", "colour=", "game decides", "all started"], _told);
        Assert.Equal((colour.none, size.large), (tests.GetGroup<colour>(), tests.GetGroup<size>()));
        Assert.False(tests.IsGroup("colour"));
        Assert.Equal(["large", "x"], tests.ActualGroups);

        _told.Clear();
        Tell("""{"size":"huge","colour":"blue"}""");
        Assert.Equal(["size=huge", "colour=blue"], _told);
        Assert.Equal((colour.blue, size.small), (tests.GetGroup<colour>(), tests.GetGroup<size>()));
        Assert.False(tests.TryGetGroup(out size _));
        Assert.Equal("asked for late", tests.GetGroup("late"));
        Assert.Contains("asked for late", tests.ActualGroups);
    }

    [Theory]
    [InlineData("3.16", "init")]
    [InlineData("3.15", """init {"logs":False}""")]
    public void Older_modules_are_told_whether_to_write_a_log(string version, string call)
    {
        Start(version);
        Assert.Equal([call], _told);
    }

    [Fact]
    public void A_source_may_answer_at_once_or_later()
    {
        var source = new SlowSource { GroupUpdated = (test, group) => _told.Add($"{test}={group}"), AllTestsStarted = () => _told.Add("all started") };
        source.StartAbTests(["colour", "size"]);
        Assert.Equal(["colour=red"], _told);
        source.Answer("size", "large");
        Assert.Equal(["colour=red", "size=large", "all started"], _told);
        Assert.Equal((colour.red, size.large), (source.GetGroup<colour>(), source.GetGroup<size>()));
    }

    private static void Tell(string groups) => QuorDispatcherAndroid.OnMessage("EABTestUpdated", groups);

    private TwoTests Start(string version)
    {
        var module = new NativeModule();
        module.Do("AbTestInit", () => _told.Add("init"));
        module.Do<string>("AbTestInit", text => _told.Add("init " + text));
        module.Answer<string, string>("GetAbTestGroup", test => "asked for " + test);
        InstallOther(version, (AndroidModule.Ab, module));
        var tests = new TwoTests(_told);
        QuorAppInfo.SetModuleInitialized();
        tests.Initialize();
        return tests;
    }

    private sealed class TwoTests(List<string> told) : QuorAbController
    {
        protected override void OnInitialize()
        {
            AddTest<colour>();
            AddTest<size>();
        }

        protected override void OnAllTestsStarted() => told.Add("game decides");
    }

    private sealed class SlowSource : QuorAbProviderBase
    {
        public void Answer(string test, string group) => OnTestStarted(test, group);

        protected override string InternalGetGroup(string testName) => testName == "colour" ? "red" : "";

        protected override void WaitForGroup(string testName) { }
    }
}
