/*
 * Shows the main button with a second line and a pulse, then one row of buttons for each size, a
 * disabled row, a row of round buttons and a hint button. Build moves a running top position down
 * the page, and PutAll fills each row with the same kinds of button so that sizes can be compared.
 */
namespace Twinsight.Gallery;

/// <summary>The game's buttons in all kinds and sizes, both enabled and disabled.</summary>
internal static class ButtonsPage
{
    [GalleryPage("buttons", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        var play = Buttons.Primary(page, Words.Format("content_level", 12), "play", ButtonSize.Play).AtMiddle(32, Measures.Of(340, phone: 240));
        Buttons.AddSecondLine(play, "level_harbour");
        play.Node.Add(new AttentionPulse());

        float top = 150;
        foreach (var size in (ReadOnlySpan<ButtonSize>)[ButtonSize.Small, ButtonSize.Normal, ButtonSize.Large])
        {
            var row = new Node("Row", page).At(0, top, page.Width, size.Height);
            row.Add(new Row { Spacing = Measures.Of(20, phone: 8), Padding = new(16, 0), Align = new(0.5f) });
            PutAll(row, size);
            // Adds the row's own height and a gap of 24, so a taller size pushes down what
            // follows.
            top += size.Height + 24;
        }
        var disabled = new Node("Row", page).At(0, top, page.Width, ButtonSize.Normal.Height);
        disabled.Add(new Row { Spacing = Measures.Of(20, phone: 8), Padding = new(16, 0), Align = new(0.5f) });
        PutAll(disabled, ButtonSize.Normal);
        // Runs after PutAll because it reaches only the buttons that are already below the row.
        foreach (var button in disabled.AllBelow<SimpleButton>()) button.Interactable = false;

        // The top position still belongs to the disabled row, so the offsets 90 here and 170 for
        // the hint are measured from there.
        var round = new Node("Row", page).At(0, top + 90, page.Width, 48);
        round.Add(new Row { Spacing = Measures.Of(16, phone: 8), Padding = new(16, 0), Align = new(0.5f) });
        foreach (var icon in (ReadOnlySpan<string>)["back", "gear", "pause", "info", "trophy"]) Buttons.Round(round, icon);
        Buttons.Text(round, "common_not_now");
        HintButtonView.Put(page).AtMiddle(top + 170).SetState(HintButtonState.Coins, DemoCoins.Price);
    }

    private static void PutAll(Node row, ButtonSize size)
    {
        Buttons.Primary(row, "common_play", "play", size);
        Buttons.Secondary(row, "win_main", "home", size);
        // On a phone the row ends after two buttons, as four don't fit its width.
        if (Measures.IsPhone) return;
        Buttons.Coin(row, "common_buy", DemoCoins.Price, size);
        Buttons.Reward(row, "lives_more", size);
    }
}
