/*
 * Lets the game download a pack from the fake server and reads its resources through the goals
 * controller. The files form a chain: the first answer names the address of the content server,
 * the second lists pack 3 with the path "/pack.qvr", and together they lead to "/cdn/pack.qvr".
 * They are set before Start so that they are there when the game asks.
 */
using System.Text;
using Twinsight.TodaysGoals;

namespace Twinsight.Extras.Tests;

public sealed class GoalPackTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_pack_of_secret_levels_can_be_read_until_it_is_deleted()
    {
        var files = _stage.Server.Files;
        files["/goals/api/v1/coord"] = "{\"content\":{\"cdn\":[\"http://goals.example/cdn\"]}}"u8.ToArray();
        files["/goals/api/v1/tdg-content"] = "{\"content\":[{\"sequence\":3,\"url\":\"/pack.qvr\",\"updated_at\":\"1\"}],\"max_sequence\":3}"u8.ToArray();
        var package = new QVRPackageWriter(compress: true);
        package.AddResource("Content", static () => "{\"Content\":[\"/tdg/3/1\"]}"u8.ToArray());
        package.AddResource("notes", static () => "seven differences"u8.ToArray());
        files["/cdn/pack.qvr"] = package.ToArray();
        _stage.Start();
        var goals = ((TodaysGoalsWrapper)_stage.Get<IMenuGoals>()).Controller!; // this game has goals
        // A second of frames gives the requests, which depend on each other, time to finish.
        _stage.Game.StepSeconds(1);
        Assert.Equal((true, "seven differences", ""), (goals.IsActualPackDownloaded(), goals.GetResourceString(3, "notes"), goals.GetResourceString(3, "other")));
        Assert.Equal("seven differences", Encoding.UTF8.GetString(goals.GetResourceBytes(3, "notes") ?? []));
        goals.Packages.DeletePackage(3);
        // After deletion the pack behaves like a missing resource: the text is empty and the bytes
        // are null.
        Assert.Equal((false, "", null), (goals.IsActualPackDownloaded(), goals.GetResourceString(3, "notes"), goals.GetResourceBytes(3, "notes")));
    }
}
