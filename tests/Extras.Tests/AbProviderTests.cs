/*
 * Runs a provider of test groups through a start in which one test gets its group at once and the
 * other gets it later through Answer. Both callbacks write to one list, so the order of the
 * reports is checked as well as their content.
 */
namespace Twinsight.Extras.Tests;

public sealed class AbProviderTests : DeviceTest
{
    private readonly List<string> _told = [];

    private enum test_colour { none, red, blue }

    private enum test_size { small, large }

    [Fact]
    public void A_source_of_test_groups_may_answer_at_once_or_later()
    {
        var source = new SlowSource { GroupUpdated = (test, group) => _told.Add($"{test}={group}"), AllTestsStarted = () => _told.Add("all started") };
        source.StartAbTests(["test_colour", "test_size"]);
        Assert.Equal(["test_colour=red"], _told);
        source.Answer("test_size", "large");
        // The report that all tests have started must come last, after the group of test_size has
        // arrived.
        Assert.Equal(["test_colour=red", "test_size=large", "all started"], _told);
        Assert.Equal((test_colour.red, test_size.large), (source.GetGroup<test_colour>(), source.GetGroup<test_size>()));
    }

    private sealed class SlowSource : QuorAbProviderBase
    {
        public void Answer(string test, string group) => OnTestStarted(test, group);

        protected override string InternalGetGroup(string testName) => testName == "test_colour" ? "red" : "";

        protected override void WaitForGroup(string testName) { }
    }
}
