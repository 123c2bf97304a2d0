/*
 * Fills one scroll row with changing lists of names and checks the position, the number and the
 * reuse of its nodes. The template counts how often it builds a node, so reuse shows as a count
 * that stays at three.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Extras.Tests;

public sealed class ScrollRowTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_row_creates_only_the_nodes_it_shows_and_reuses_them()
    {
        int built = 0;
        var row = new Node("Row", _stage.Screen) { Size = new Vector2(400, 50) }.Add(new DailyChallengeScrollRow(
            new Template("Star", _ => built++), new DeviceSpecificFloat(30, 40, 50), new DeviceSpecificFloat(5, 5, 10)));
        // The third size of each pair applies here: nodes 50 wide with a gap of 10 start every 60
        // units.
        Assert.Equal(["a 0", "b 60", "c 120"], Show("a", "b", "c"));
        Assert.Equal(["d 0"], Show("d"));
        Assert.Equal(["e 0", "f 60"], Show("e", "f"));
        // This passes a null array, not an array with a null name, so it tests a row without data.
        Assert.Empty(Show(null));
        Assert.Equal((3, 50), (built, row.Node.Get<LayoutItem>()?.PreferredHeight));

        IEnumerable<string> Show(params string[]? names)
        {
            row.SetData(names, static (node, name) => node.Name = name);
            _stage.Game.Step();
            float left = row.Node.ToScreen(row.Node.Rect.Min).X;
            // Nodes that are not needed stay as inactive children, so they are filtered out.
            // Positions are measured from the left edge of the row.
            return row.Node.Children.Where(static node => node.Active).Select(node => $"{node.Name} {node.ToScreen(node.Rect.Min).X - left}");
        }
    }
}
