/*
 * Combines each way of interrupting with a table of named steps. For each step a test opens a
 * level, reaches the step, calls Interrupt, closes whatever is still open and lets CheckGame walk
 * through menu and levels. The stage lives through all steps of a test, so damage from one step
 * can also surface in a later one. The step's name goes into the failure messages, which tell
 * where the game got stuck.
 */
namespace Twinsight.Game.Tests;

/// <summary>Interrupts the player in every step of an offer and of the rating popup. Afterwards the game must work as before.</summary>
public sealed class InterruptionTests : IDisposable
{
    private const string Menu = "MainScreenLibrary";

    /// <summary>
    /// With a single life, one tap on nothing is enough for LoseLevel.
    /// </summary>
    private readonly GameStage _stage = new()
    {
        Config =
        {
            ["game_diffcount"] = 3, ["ss_delay"] = 100, ["lives_count"] = 1, ["combo_enabled"] = 0,
            ["rate_us_enabled"] = 1, ["rate_us_impression"] = "1", ["rate_us_interval"] = 1, ["rate_us_days_after_rate"] = 0,
        },
    };

    /// <summary>
    /// Each name needs its case in Interrupt. The switch there has no default, so an unknown name
    /// would interrupt nothing and only let two seconds pass.
    /// </summary>
    public static TheoryData<string> Ends => ["leave", "long absence", "short absence", "end"];

    public void Dispose() => _stage.Dispose();

    [Theory]
    [MemberData(nameof(Ends))]
    public void A_hint_or_life_offer_that_is_interrupted_leaves_the_game_working(string end)
    {
        (string Name, Action Reach)[] steps =
        [
            ("asked", AskForHint),
            ("on its way", () => _stage.Game.Tap("Hint")),
            ("waiting", () =>
            {
                // Without videos the pressed button has nothing to show, so the offer stays in its
                // waiting state. The loop turns videos on again for the next step.
                HasVideos = false;
                AskForHint();
                _stage.Press(Popup.WatchButton.Button);
            }),
            ("watching", () =>
            {
                AskForHint();
                _stage.Press(Popup.WatchButton.Button);
            }),
            ("closed early", () =>
            {
                AskForHint();
                _stage.Press(Popup.WatchButton.Button);
                // False closes the ad before the reward is earned; the next step passes true and
                // earns it.
                _stage.Panels.CloseAd(false);
                _stage.Game.Step(2);
            }),
            ("earned", () =>
            {
                AskForHint();
                _stage.Press(Popup.WatchButton.Button);
                _stage.Panels.CloseAd(true);
                _stage.Game.Step(2);
            }),
            ("lost", LoseLevel),
            ("watching for a life", () =>
            {
                LoseLevel();
                _stage.Press(Popup.WatchButton.Button);
            }),
        ];
        // Called once, outside the loop: all steps run on the same player, whose coins must never
        // fall below the starting 5.
        StartPlayer();
        foreach (var (name, reach) in steps)
        {
            OpenLevel();
            reach();
            Interrupt(end);
            // A popup or an ad may still be open after the interruption.
            _stage.Panels.CloseAd(false);
            _stage.Game.StepSeconds(1);
            if (_stage.All<RewardedPopupVc>().FirstOrDefault() is { } popup) _stage.Press(popup.Cancel);
            HasVideos = true;
            _stage.Game.StepSeconds(2);
            CheckGame($"{end} while {name}");
        }
    }

    [Theory]
    [MemberData(nameof(Ends))]
    public void A_rating_popup_that_is_interrupted_leaves_the_game_working(string end)
    {
        (string Name, Action Reach)[] steps =
        [
            ("won", _stage.Win),
            ("being asked", () => WinUntilAsked(0)),
            ("asked", () => WinUntilAsked(1)),
            ("answered", () =>
            {
                WinUntilAsked(1);
                _stage.Press(Question!.No);
            }),
        ];
        foreach (var (name, reach) in steps)
        {
            // Called for each step, unlike in the offer test, because every step wins a level.
            // This puts the progress back to 3, so that each win starts from the same count.
            StartPlayer();
            OpenLevel();
            reach();
            Interrupt(end);
            // Leaves time for a question that appears only after the interruption; it is then
            // answered with No.
            _stage.Game.StepSeconds(6);
            if (Question is { } question) _stage.Press(question.No);
            _stage.Game.StepSeconds(2);
            CheckGame($"{end} while {name}");
        }
    }

    /// <summary>
    /// Single also checks that exactly one popup is there, and throws otherwise.
    /// </summary>
    private RewardedPopupVc Popup => _stage.All<RewardedPopupVc>().Single();

    /// <summary>
    /// Null while no question is visible; a window that exists but is hidden does not count.
    /// </summary>
    private RateUsWindowController? Question => _stage.All<RateUsWindowController>().FirstOrDefault(window => window.IsShown);

    private bool HasVideos { set => _stage.Get<AdvertiseManager>().IsRewardedEnable = value; }

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    private void StartPlayer()
    {
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 5);
        // Without hints in stock, the hint button leads to the offer instead of using one up.
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Hint, 0);
    }

    private void OpenLevel()
    {
        _stage.OpenLevel();
        _stage.Game.StepSeconds(1);
    }

    private void Interrupt(string end)
    {
        switch (end)
        {
            // Loads the menu directly instead of tapping a button, so this works in steps in which
            // the buttons are covered.
            case "leave": SceneLoadHelper.Instance!.LoadScene(Scenes.Menu); break;
            case "long absence": _stage.Game.StayInBackground(200); break;
            case "short absence": _stage.Game.StayInBackground(2); break;
            case "end": _stage.Start(); break;
        }
        _stage.Game.StepSeconds(2);
    }

    private void CheckGame(string when)
    {
        // Input and music are checked before any tap, since moving to another screen could put
        // them right and hide the fault.
        Assert.True(_stage.Game.App.Input.Enabled, $"The game takes no input after {when}.");
        Assert.False(PlaybackController.MusicMute, $"The music is silent after {when}.");
        // A win may add coins, so only a loss below the 5 from StartPlayer is an error.
        Assert.True(Coins >= 5, $"The player has {Coins} coins after {when}.");
        Assert.Empty(_stage.All<RewardedPopupVc>());
        // The win screen is left with its own button before the back key is tried.
        if (_stage.Screen == "WinScreen")
        {
            _stage.Game.Tap("Buttons/Next");
            _stage.Game.StepSeconds(3);
        }
        GoBack();
        Assert.True(_stage.Screen == Menu, $"There is no way from '{_stage.Screen}' to the menu after {when}.");
        // Two more levels are opened, one left with the button and one with the key, because
        // either way out can be blocked alone.
        OpenLevel();
        _stage.Game.Tap("back");
        _stage.Game.StepSeconds(2);
        Assert.True(_stage.Screen == Menu, $"The next level's buttons do nothing after {when}.");
        OpenLevel();
        GoBack();
        Assert.True(_stage.Screen == Menu, $"The back key does nothing in the next level after {when}.");

        // Stops as soon as the menu is there, so that the key is not pressed in the menu itself.
        void GoBack()
        {
            // The first press of the key may only remove the dark layer around a hint.
            for (int i = 0; i < 2 && _stage.Screen != Menu; i++)
            {
                _stage.Game.Type(Key.Escape);
                _stage.Game.StepSeconds(2);
            }
        }
    }

    /// <summary>
    /// With 0 seconds it returns in the step in which the question appears; with 1 the question has
    /// been up for a while.
    /// </summary>
    private void WinUntilAsked(double seconds)
    {
        _stage.Win();
        _stage.Game.StepUntil(() => Question != null);
        _stage.Game.StepSeconds(seconds);
    }

    private void AskForHint()
    {
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
    }

    private void LoseLevel()
    {
        // The dark layer of an earlier hint takes the first click.
        if (_stage.Get<HintDarkScreen>().State) _stage.TapNothing();
        _stage.TapNothing();
        _stage.Game.StepSeconds(3);
    }
}
