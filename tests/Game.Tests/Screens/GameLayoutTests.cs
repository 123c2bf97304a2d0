/*
 * Lays out the game window at twelve window sizes, each with every kind of status bar, and
 * measures where its parts end up. The test fills the bar with values, lets three steps run and
 * turns nodes into boxes with BoxOf, which AreApart compares pair by pair. Each pass builds and
 * destroys its own window on the ElementStage of its size.
 */
using Twinsight.Game.UI;

namespace Twinsight.Game.Tests.Screens;

public sealed class GameLayoutTests
{
    /// <summary>
    /// The last number is the width of the first picture, rounded to a whole unit. It holds for
    /// each kind of status bar, so a different bar may not change the pictures' size.
    /// </summary>
    [Theory]
    [InlineData(1229, 768, false, 580)]
    [InlineData(1024, 768, true, 478)]
    [InlineData(1365, 768, true, 648)]
    [InlineData(1792, 768, true, 785)]
    [InlineData(768, 1024, true, 520)]
    [InlineData(900, 1600, true, 852)]
    [InlineData(375, 667, true, 338)]
    [InlineData(375, 812, true, 343)]
    [InlineData(667, 667, true, 337)]
    [InlineData(1067, 667, true, 508)]
    [InlineData(960, 375, false, 410)]
    [InlineData(667, 375, true, 263)]
    public void The_pictures_use_all_available_space_and_overlap_nothing(int width, int height, bool hasBanner, int expected)
    {
        bool isPhone = height is 375 or 667 or 812;
        using var stage = new ElementStage(isPhone);
        foreach (var kind in Enum.GetValues<GameWindowStatusBar>())
        {
            var window = new Node("Window", stage.Screen) { Size = new Vector2(width, height) };
            var view = window.Add(GameWindowView.Build(window));
            view.ShowStatusBar(kind, new StatusBarData { ObjToFind = 12, LevelText = "Level 1234", StageText = "Stage 12", IsCoinsMode = true });
            view.Bar.SetTimerMode(view.Bar.Timer != null);
            view.Bar.SetLives(5, 5);
            view.Bar.SetCoins(12345);
            view.SetBannerPanelState(hasBanner);
            stage.Game.Step(3);

            var prints = view.GameImagesController.Prints;
            Assert.Equal(expected, (int)MathF.Round(prints[0].Node.Width));
            Assert.Equal(1.6f, prints[0].Content.Width / prints[0].Content.Height, 0.001f);
            List<Node> parts = [prints[0].Node, prints[1].Node, view.HintButtonView.Node, view.Bar.Node,
                .. window.AllBelow<Counter>().Select(counter => counter.Node)];
            parts.AddRange(window.AllBelow<TitleLine>().Select(title => title.Node));
            if (window.GetBelow<AdaptiveBannerRect>() is { } banner) parts.Add(banner.Node);
            var all = BoxOf(window);
            for (int i = 0; i < parts.Count; i++)
            {
                var one = BoxOf(parts[i]);
                // The tolerance absorbs rounding: if the window begins at 0, a part may begin at
                // −0.1.
                Assert.True(one.Left >= all.Left - 0.1f && one.Right <= all.Right + 0.1f && one.Bottom >= all.Bottom - 0.1f && one.Top <= all.Top + 0.1f,
                    $"{kind}: {parts[i]} is partly outside the window.");
                // Counting j only up to i compares each pair once and no part with itself.
                for (int j = 0; j < i; j++) Assert.True(AreApart(parts[i], parts[j]), $"{kind}: {parts[i]} overlaps {parts[j]}.");
            }
            window.DestroyNow();
        }
    }

    /// <summary>
    /// Boxes that merely touch count as apart: 0 to 10 and 10 to 20 don't overlap, since 10 &gt;=
    /// 10.
    /// </summary>
    private static bool AreApart(Node a, Node b)
    {
        Box one = BoxOf(a), other = BoxOf(b);
        return one.Left >= other.Right || other.Left >= one.Right || one.Bottom >= other.Top || other.Bottom >= one.Top;
    }

    private static Box BoxOf(Node node)
    {
        Vector2 min = node.WorldPoint(node.Rect.Min), max = node.WorldPoint(node.Rect.Max);
        // The second argument is the size, not the upper corner.
        return new Box(min, max - min);
    }
}
