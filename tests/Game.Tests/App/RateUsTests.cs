/*
 * Checks when the game asks the player for a rating and how the answer affects later questions.
 * Wins and losses are counted either by playing a level on the stage or, much faster, by reporting
 * them to the controller with Win and Lose. The counts and answers are saved in the preferences,
 * so they last when a test starts the stage again. Config values must be set before the start that
 * is to use them.
 */
namespace Twinsight.Game.Tests;

public sealed class RateUsTests : IDisposable
{
    /// <summary>
    /// These defaults ask after the third and the tenth win and set no waiting days after a
    /// question. Some tests replace them before they start the game.
    /// </summary>
    private readonly GameStage _stage = new()
    {
        Config =
        {
            ["rate_us_enabled"] = 1, ["rate_us_impression"] = "3,10", ["rate_us_interval"] = 50, ["rate_us_days_after_rate"] = 0,
        },
    };

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Fetched on each use, so that after another start the calls reach the controller of the
    /// running game.
    /// </summary>
    private RateUsProjectController RateUs => _stage.Get<RateUsProjectController>();

    /// <summary>
    /// Windows that exist but are not shown are skipped, so null means that no question is visible.
    /// </summary>
    private RateUsWindowController? Question => _stage.All<RateUsWindowController>().FirstOrDefault(window => window.IsShown);

    [Fact]
    public void The_player_is_asked_after_the_third_and_tenth_win_until_the_answer_is_yes()
    {
        _stage.Config["game_diffcount"] = 2;
        _stage.Start();
        var asked = new List<int>();
        for (int win = 1; win <= 10; win++)
        {
            // Wins 3 and 4 are really played, one with a question and one without, to cover the
            // way through the win screen. The other wins are just reported, which saves time.
            if (win is 3 or 4)
            {
                _stage.OpenLevel();
                _stage.Win();
                _stage.Game.StepSeconds(6);
                if (Question == null) continue;
                _stage.Game.Type(Key.Escape);
                _stage.Game.StepSeconds(1);
                // Escape must leave the question open. If it had closed it, Question would be null
                // here.
                _stage.Press(Question!.No);
                asked.Add(win);
            }
            else
            {
                RateUs.RegisterEvent(RateEventType.Success, GameModeType.Default);
                // False for wins 1, 2 and 5 to 9. At win 10 it opens the question, which is then
                // answered with yes.
                if (!RateUs.ShowRateDialog(RateUsAnalytics.Placement.core)) continue;
                asked.Add(win);
                _stage.Game.StepSeconds(1);
                _stage.Press(Question!.Yes);
            }
        }
        Assert.Equal([3, 10], asked);
        Assert.Null(Question);
        Assert.Equal("1", _stage.Game.App.Preferences.GetText("rate_already_rated"));
        Assert.Contains("""rate_us_action {"game_number_complete":"3","type":"custom","action":"no","placement":"core","module_ver":"1.3.7"}""", _stage.Events);

        // Neither a long time nor many more wins may bring the question back after a yes.
        _stage.Start(TimeSpan.FromDays(400));
        Win(100);
        Assert.False(RateUs.NeedShowRateUs(GameModeType.Default));
    }

    [Fact]
    public void No_click_reaches_the_next_level_button_while_the_question_opens()
    {
        _stage.Config["game_diffcount"] = 2;
        _stage.Start();
        // Two reported wins make the played level the third win, which is the one that asks.
        Win(2);
        _stage.OpenLevel();
        _stage.Win();
        _stage.Game.StepUntil(() =>
        {
            // A click shows the buttons sooner, but never before the question.
            _stage.Game.TapAt(Vector2.One);
            return Question != null;
        });
        var next = _stage.Game.Find("Buttons/Next");
        _stage.Game.StepUntil(() =>
        {
            // NodeAt gives null where nothing takes the click. Comparing with true lets that pass,
            // and fails only if the button or something inside it would be hit.
            Assert.NotEqual(true, _stage.Game.App.Input.NodeAt(next.ToScreen(next.Rect.Middle))?.IsWithin(next));
            return Question!.IsSubscribed;
        });
        _stage.Press(Question!.No);
        _stage.Game.StepSeconds(1);
        // The same point must reach the button once the question is gone, which also shows that
        // the check above looked at the right place.
        Assert.True(_stage.Game.App.Input.NodeAt(next.ToScreen(next.Rect.Middle))?.IsWithin(next));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("other modes", false)]
    [InlineData("lost before", false)]
    [InlineData("lost before the last start", false)]
    [InlineData("lost long ago", true)]
    [InlineData("lost often before", false)]
    [InlineData("asked", false)]
    [InlineData("asked, then a week", true)]
    [InlineData("asked when no day was", true)]
    [InlineData("rate_us_enabled=0", false)]
    [InlineData("rate_us_impression=4", false)]
    [InlineData("rate_us_impression=nonsense", true)]
    [InlineData("rate_us_prev_level_counted=-5", true)]
    [InlineData("rate_us_days_after_crash=2000000000", true)]
    public void A_player_who_lost_or_was_asked_recently_is_not_asked(string what, bool isAsked)
    {
        // Only a case of the form name=value changes the config. For example, "rate_us_enabled=0"
        // stores the number 0, while "rate_us_impression=4" keeps the text "4", because that
        // setting is a list written as text.
        if (what.Split('=') is [var name, var value])
            _stage.Config[name] = int.TryParse(value, out int number) && name != "rate_us_impression" ? number : value;
        _stage.Config["rate_us_interval"] = 1;
        _stage.Config["rate_us_days_after_rate"] = 7;
        _stage.Start();
        switch (what)
        {
            case "other modes":
                // Three wins would be enough in the default mode, but those of the daily mode do
                // not count for it.
                for (int i = 0; i < 3; i++) RateUs.RegisterEvent(RateEventType.Success, GameModeType.Daily);
                break;
            case "lost before" or "lost before the last start":
                // Three wins in all, with the loss just before the last one. The start in between
                // checks that the loss is remembered.
                Win(2);
                Lose(1);
                if (what != "lost before") _stage.Start();
                Win(1);
                break;
            case "lost long ago":
                // Nine losses do not matter once four wins have followed them.
                Lose(9);
                Win(4);
                break;
            case "lost often before":
                // Again three wins, but after two losses in a row the two wins that follow are not
                // enough.
                Win(1);
                Lose(2);
                Win(2);
                break;
            case "asked" or "asked, then a week":
                Win(10);
                Assert.True(RateUs.ShowRateDialog(RateUsAnalytics.Placement.core));
                // The limit set above is 7 days, so after 1 day the question is held back and
                // after 8 days it may come again.
                _stage.Start(TimeSpan.FromDays(what == "asked" ? 1 : 8));
                Win(10);
                break;
            case "rate_us_impression=nonsense":
                // An unreadable list must not switch the question off, so after twelve wins it has
                // to be due.
                Win(12);
                break;
            default:
                // A saved time that is no valid date must count as if the player had not been
                // asked.
                if (what == "asked when no day was") _stage.Game.App.Preferences.SetText("rate_time", "9223372036854775807");
                Win(3);
                break;
        }
        Assert.Equal(isAsked, RateUs.NeedShowRateUs(GameModeType.Default));
    }

    [Fact]
    public void A_forced_question_ignores_the_rules_but_not_an_earlier_yes()
    {
        _stage.Start();
        var module = new RateUsController(_stage.Get<DevicePrefsDataProvider>(), _stage.Get<LocalizationListener>(),
            _stage.Get<QuorConfig>(), _stage.Get<QuorUtils>());
        // No win has been reported, so the normal call refuses. The forced call skips that rule,
        // until the yes below is saved.
        Assert.False(module.ShowRateDialog(RateUsAnalytics.Placement.custom_1));
        Assert.True(module.ShowRateDialogForced(RateUsAnalytics.Placement.custom_1));
        _stage.Game.StepSeconds(1);
        _stage.Press(Question!.Yes);
        _stage.Game.StepSeconds(1);
        Assert.False(module.ShowRateDialogForced(RateUsAnalytics.Placement.custom_1));
        Assert.Null(Question);
    }

    [Fact]
    public void The_game_shows_its_own_question_when_the_device_cannot_ask()
    {
        _stage.Config["rate_us_custom_ui"] = false;
        _stage.Start();
        Win(3);
        Assert.True(RateUs.ShowRateDialog(RateUsAnalytics.Placement.core));
        Assert.NotNull(Question);
        // The type in the last event proves that the game's own window was used although the
        // config turns it off.
        Assert.Contains("\"type\":\"custom\"", _stage.Events[^1]);
    }

    /// <summary>
    /// Reports wins of the default mode without playing, so no win screen opens and no question
    /// appears by itself.
    /// </summary>
    private void Win(int times)
    {
        for (int i = 0; i < times; i++) RateUs.RegisterEvent(RateEventType.Success, GameModeType.Default);
    }

    private void Lose(int times)
    {
        for (int i = 0; i < times; i++) RateUs.RegisterEvent(RateEventType.Failure, GameModeType.Default);
    }
}
