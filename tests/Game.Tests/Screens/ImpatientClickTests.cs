/*
 * Checks that quick clicks which began before a screen opened cost nothing on it, while a click
 * after a short pause counts. A first round opens the screen just to learn where the target lies.
 * The second restores the purse with Begin, clicks at that place before and after Open, and
 * compares snapshots taken by Purse.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests players who keep clicking at one place while a screen appears there in which a click costs hearts, hints or coins.</summary>
public sealed class ImpatientClickTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("level", "Picture A", 1280, 960)]
    [InlineData("level", "Picture B", 900, 1200)]
    [InlineData("level", "Hint", 1280, 960)]
    [InlineData("second chance", "Popup/Buttons/Button", 1280, 960)]
    [InlineData("premium level", "Popup/Buttons/Button", 900, 1200)]
    public void Repeated_clicks_that_began_before_a_screen_appeared_cost_nothing(string screen, string target, int width, int height)
    {
        _stage.Size = new Vector2(width, height);
        _stage.Start();
        _stage.Win();
        Begin();
        Open();
        _stage.Game.StepSeconds(3);
        var node = _stage.Game.Find(target);
        var place = node.ToScreen(node.Rect.Middle);

        Begin();
        for (int i = 0; i < 3; i++) Click(i);
        Open();
        var before = Purse;
        // The clicks follow one another after 0.28 seconds and so remain one series. The 0.4
        // seconds below end it, and the next click has to cost something.
        for (int i = 0; i < 10; i++) Click(i);
        Assert.Equal(before, Purse);
        _stage.Game.StepSeconds(0.4);
        Click(0);
        Assert.NotEqual(before, Purse);

        void Begin()
        {
            _stage.Start();
            _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 100);
            _stage.Get<MerchantInventory>().Set(ProductsHelper.Hint, 1);
            if (screen == "second chance") _stage.OpenLevel();
        }

        void Open()
        {
            switch (screen)
            {
                case "level": _stage.Get<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Library, DifficultySelectorState.None); break;
                case "second chance": _stage.Get<GameController>().Lose(); break;
                case "premium level":
                    var level = _stage.Get<LevelsContent>().PremiumLevels!.levels![0];
                    // The callbacks do nothing, so a change in the purse doesn't come from them.
                    _stage.Get<WindowsManager>().Open<BuyPremiumLevelPopupController, BuyPremiumLevelPopupSettings>(
                        new(level, 9, static () => { }, static _ => { }, static () => { }), isPopup: true);
                    break;
            }
        }

        // Clicks about three times a second, with a shaking hand.
        void Click(int number)
        {
            // The remainder moves the spot by 0, 2 and 4 to the right in turn.
            var spot = place + new Vector2(number % 3 * 2, 0);
            _stage.Game.Hover(spot);
            _stage.Game.TapAt(spot);
            _stage.Game.StepSeconds(0.28);
        }
    }

    /// <summary>
    /// The var patterns always match and merely name the services. Without an open level, the
    /// misses count as 0. Tuples are compared by value, so one changed number makes two snapshots
    /// differ.
    /// </summary>
    private (int Coins, int Hints, int Misses) Purse => _stage.Get<GameModeController>() is var modes && _stage.Get<MerchantInventory>() is var inventory
        ? (inventory.Count(ProductsHelper.Coins), inventory.Count(ProductsHelper.Hint),
            modes.Actual is { } level ? _stage.Get<EventsCounter>().Get(Counters.MissesCount, level, modes.Mode) : 0)
        : default;
}
