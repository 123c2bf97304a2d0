using Twinsight.Game.UI;

namespace Twinsight.Game.Tests.Screens;

public sealed class GameLayoutTests
{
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
    public void The_pictures_take_all_the_room_that_there_is_and_touch_nothing(int width, int height, bool hasBanner, int expected)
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
                Assert.True(one.Left >= all.Left - 0.1f && one.Right <= all.Right + 0.1f && one.Bottom >= all.Bottom - 0.1f && one.Top <= all.Top + 0.1f,
                    $"{kind}: {parts[i]} leaves the window.");
                for (int j = 0; j < i; j++) Assert.True(AreApart(parts[i], parts[j]), $"{kind}: {parts[i]} lies over {parts[j]}.");
            }
            window.DestroyNow();
        }
    }

    [Theory]
    [InlineData("en", false)]
    [InlineData("en", true)]
    [InlineData("de", true)]
    [InlineData("es", true)]
    [InlineData("ja", true)]
    [InlineData("ar", false)]
    [InlineData("ar", true)]
    public void On_a_phone_the_bar_is_explained_beside_the_coins_and_in_the_place_of_the_levels_name(string code, bool isFire)
    {
        using var stage = new ElementStage(isPhone: true);
        var language = LocalizationController.Load();
        new RichFontsController(language, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(null)).Initialize();
        language.SetLanguage(code);
        var window = new Node("Window", stage.Screen).Stretch();
        var view = window.Add(GameWindowView.Build(window));
        view.ShowStatusBar(GameWindowStatusBar.ComboWithCounter,
            new StatusBarData { ObjToFind = 12, LevelText = "Level 2", StageText = "Stage 1", IsCoinsMode = true });
        view.Bar.SetLives(3, 3);
        view.Bar.SetCoins(250);
        stage.Game.Step(3);
        var combo = window.GetBelow<ComboGameProgressbar>()!; // the bar has one
        combo.Show(1, 2, new(TokenType.Bronze, 1, Burns: false));
        if (isFire) combo.ExplainFire();
        else combo.Explain();
        stage.Game.StepSeconds(1);
        var words = window.GetBelow<Bubble>()!.Node;
        Node[] used = [.. window.AllBelow<Counter>().Select(static counter => counter.Node),
            .. window.AllBelow<SimpleButton>().Select(static button => button.Node), view.GameImagesController.Prints[0].Node];
        Assert.All(used, node => Assert.True(AreApart(words, node), $"The words lie over {node}."));
        Assert.InRange(words.ToScreen(words.Rect.Max).Y, 600, 667);
        var name = window.AllBelow<Text>().Single(static text => text.Content == "Level 2");
        Assert.Equal(0, name.Color.Alpha);
        stage.Game.StepSeconds(6);
        Assert.Equal(255, name.Color.Alpha);
    }

    [Fact]
    public void The_fire_is_explained_once_and_until_then_in_each_level_that_left_no_time_to_read_it()
    {
        using var stage = new ElementStage();
        MedalState gold = new(TokenType.Gold, 1, Burns: true), silver = new(TokenType.Silver, 1, Burns: true);

        Assert.Equal((1, 0), Play(events => events.UpdateTimer(silver))); // it was about the gold medal
        Assert.Equal((1, 1), Play(events => events.UpdateCounters(1, 2))); // what it counts is explained instead
        DevicePrefsExtensions.SetBool("combo_explained", true);
        Assert.Equal((1, 1), Play(events =>
        {
            events.UpdateCounters(1, 2);
            stage.Game.StepSeconds(2); // a quick find takes nothing away that can still be read
        }));
        Assert.Equal((1, 0), Play(_ => stage.Game.StepSeconds(6)));
        Assert.Equal((0, 0), Play(static _ => { }));

        (int Before, int After) Play(Action<ComboEvents> happen)
        {
            var window = new Node("Window", stage.Screen).Stretch();
            var events = new ComboEvents();
            ComboGameProgressbar.Put(window).Init(events);
            events.UpdateTimer(gold);
            stage.Game.StepSeconds(1);
            int before = window.AllBelow<Bubble>().Count;
            happen(events);
            stage.Game.StepSeconds(0.1);
            int after = window.AllBelow<Bubble>().Count;
            window.DestroyNow();
            return (before, after);
        }
    }

    private static bool AreApart(Node a, Node b)
    {
        Box one = BoxOf(a), other = BoxOf(b);
        return one.Left >= other.Right || other.Left >= one.Right || one.Bottom >= other.Top || other.Bottom >= one.Top;
    }

    private static Box BoxOf(Node node)
    {
        Vector2 min = node.WorldPoint(node.Rect.Min), max = node.WorldPoint(node.Rect.Max);
        return new Box(min, max - min);
    }
}
