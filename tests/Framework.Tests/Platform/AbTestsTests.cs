/*
 * Runs a controller with two A/B tests against a fake native module and records everything in one
 * list, so that the order of module calls, group events and the controller's own hook can be
 * compared. Start installs the module and initializes the controller, and Tell delivers groups as
 * a message from the module. Enum names serve as test names and enum members as group names.
 */
namespace Twinsight.Framework.Tests.Platform;

public sealed class AbTestsTests : DeviceTest
{
    private readonly List<string> _told = [];

    private enum test_colour { none, red, blue }

    private enum test_size { small, large }

    [Fact]
    public void Every_ab_test_has_a_group_or_none_before_the_game_continues()
    {
        var tests = Start("4.18");
        Assert.Throws<QuorAbInitializationException>(() => tests.GetGroup<test_colour>());
        // Start has already initialized the controller; the single "init" below shows that a
        // second call does nothing.
        tests.Initialize();
        Assert.Equal(["init"], _told);
        _told.Clear();
        tests.GroupUpdated += (test, group) => _told.Add($"{test}={group}");
        tests.AllTestsStarted.Then(() => _told.Add("all started"));

        Tell("""{"test_size":"large","other":"x"}""");
        // The message doesn't mention test_colour, so that test is reported last with an empty
        // group. The controller's hook then runs before the AllTestsStarted callbacks.
        Assert.Equal(["test_size=large", "other=x", "test_colour=", "game decides", "all started"], _told);
        Assert.Equal((test_colour.none, test_size.large), (tests.GetGroup<test_colour>(), tests.GetGroup<test_size>()));
        Assert.False(tests.IsGroup("test_colour"));
        Assert.Equal(["large", "x"], tests.ActualGroups);

        _told.Clear();
        Tell("""{"test_size":"huge","test_colour":"blue"}""");
        // "huge" is no member of test_size: the event still passes the text on, but GetGroup falls
        // back to the first member, small, and TryGetGroup returns false. The start is not
        // announced again.
        Assert.Equal(["test_size=huge", "test_colour=blue"], _told);
        Assert.Equal((test_colour.blue, test_size.small), (tests.GetGroup<test_colour>(), tests.GetGroup<test_size>()));
        Assert.False(tests.TryGetGroup(out test_size _));
        // No message named "late", so its group is asked from the module and then kept among the
        // actual groups.
        Assert.Equal("asked for late", tests.GetGroup("late"));
        Assert.Contains("asked for late", tests.ActualGroups);
    }

    [Theory]
    [InlineData("3.16", "init")]
    [InlineData("3.15", """init {"logs":False}""")]
    public void Older_modules_are_initialized_with_the_log_setting(string version, string call)
    {
        Start(version);
        Assert.Equal([call], _told);
    }

    private static void Tell(string groups) => QuorDispatcherAndroid.OnMessage("EABTestUpdated", groups);

    private TwoTests Start(string version)
    {
        var module = new NativeModule();
        // Both overloads share one name, so the recorded text shows which one a version gets.
        module.AddAction("AbTestInit", () => _told.Add("init"));
        module.AddAction<string>("AbTestInit", text => _told.Add("init " + text));
        module.AddFunction<string, string>("GetAbTestGroup", test => "asked for " + test);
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
            AddTest<test_colour>();
            AddTest<test_size>();
        }

        protected override void OnAllTestsStarted() => told.Add("game decides");
    }
}
