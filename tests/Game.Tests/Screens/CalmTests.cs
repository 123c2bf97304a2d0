/*
 * Takes pictures of the running game and uses the green value of one pixel as a measure of
 * brightness. Each test has its own Light, which reads the place that matters there: the bottom
 * middle, the bottom left corner or the left edge. OpenSecondLevel moves the player past the first
 * level where a test needs a later one.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests that the screen never flashes or changes its brightness abruptly.</summary>
public sealed class CalmTests : IDisposable
{
    private readonly GameStage _stage = new();

    private ComboLivesStatusBar Bar => _stage.All<ComboLivesStatusBar>()[0];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_brightness_of_the_screen_never_jumps()
    {
        _stage.Start();
        var level = _stage.Get<GameController>();
        var shown = level.SceneImages.First(image => image.Node.ActiveInTree);
        // The position goes from the world through the camera's view to a fraction of the screen,
        // so the tap below multiplies it by the screen size.
        var place = level.GameWindow.GameImagesController.ObjectPositionToScreenViewPositions(
            _stage.Get<CameraController>().GetCameraByIndex(0).WorldToView(shown.Node.Position))[0];
        // The first find removes the dark layer around it.
        ExpectCalm(() => _stage.Game.TapAt(place * _stage.Game.App.Screen.Size));
        ExpectCalm(() => _stage.Get<SettingsManager>().DarkMode = true);
        ExpectCalm(() => _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu));

        void ExpectCalm(Action change)
        {
            int last = Light(), first = last;
            change();
            for (int frame = 0; frame < 40; frame++)
            {
                int now = Light();
                // From 100 the next frame may go to 140, but not to 141.
                Assert.InRange(Math.Abs(now - last), 0, 40);
                last = now;
                _stage.Game.Step();
            }
            // Without a lasting change the calm would prove nothing, as the action might have had
            // no effect.
            Assert.NotEqual(first, last);
        }

        int Light()
        {
            using var seen = _stage.Game.TakePicture();
            return seen.GetPixel(seen.Width / 2, seen.Height - 5).Green;
        }
    }

    [Fact]
    public void A_hint_darkens_the_banner_too()
    {
        (_stage.HasAds, _stage.OtherPanels) = (true, new PlayerPanels());
        _stage.Open();
        _stage.Game.StepSeconds(2);
        _stage.Game.Tap("Accept");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        _stage.Get<MerchantInventory>().Give(ProductsHelper.Hint, 1);
        OpenSecondLevel();
        _stage.Game.StepSeconds(1);
        int bright = Light();
        _stage.Press(_stage.All<HintButtonView>()[0].Button);
        _stage.Game.StepSeconds(1);
        // The corner must lose at least half of its light: from 200 it may keep 100.
        Assert.InRange(Light(), 0, bright / 2);

        int Light()
        {
            using var seen = _stage.Game.TakePicture();
            return seen.GetPixel(5, seen.Height - 5).Green;
        }
    }

    [Theory]
    [InlineData(20)]
    [InlineData(0)] // an animal brings the second chance
    public void Giving_up_keeps_the_screen_dark_and_a_second_chance_gives_its_heart(int coins)
    {
        _stage.Start();
        OpenSecondLevel();
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, coins);
        _stage.TapDifference();
        for (int i = 0; i < 3; i++) _stage.TapNothing();
        _stage.Game.StepSeconds(3);
        int dark = Light();
        // The coins decide which popup makes the offer, and each has its own Cancel.
        var giveUp = coins > 0 ? _stage.All<CoinsRewardedPopupView>()[0].Cancel : _stage.All<RewardedPopupVc>()[0].Cancel;
        _stage.Game.TapAt(giveUp.Node.ToScreen(giveUp.Node.Rect.Middle));
        int most = 0;
        for (int i = 0; i < 60; i++)
        {
            _stage.Game.Step();
            most = Math.Max(most, Light());
        }
        Assert.Equal("lose_tokens_popup", _stage.Screen);
        // Only the brightest of the 60 frames is checked, because a single bright one would be a
        // flash. With a dark value of 30 it must lie between 25 and 55.
        Assert.InRange(most, dark - 5, dark + 25);

        var popup = _stage.All<LoseTokensPopupView>()[0];
        _stage.Game.StepSeconds(0.5); // the popup ignores clicks just after it has opened
        _stage.Press(coins > 0 ? popup.Coin : popup.Ad);
        _stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(0.5);
        Assert.Equal("1", Lives());

        int Light()
        {
            using var seen = _stage.Game.TakePicture();
            return seen.GetPixel(5, seen.Height / 2).Green;
        }
    }

    private void OpenSecondLevel()
    {
        // Both counters are set before OpenLevel, so that it takes the second level and not the
        // first.
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 1);
        _stage.Get<EventsCounter>().SetSingle(Counters.TutorialLevelCompleteCount, 1);
        _stage.OpenLevel();
    }

    private string Lives() => Bar.Node.GetBelow<ComboLivesCounter>()!.Node.GetBelow<Text>()!.Content; // the bar has a counter with a number
}
