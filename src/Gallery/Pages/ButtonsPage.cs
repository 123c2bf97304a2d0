namespace Twinsight.Gallery;

/// <summary>The game's buttons in all kinds and sizes, each once to be pressed and once disabled.</summary>
internal static class ButtonsPage
{
    [GalleryPage("buttons")]
    public static void Build(Node page)
    {
        Begin(page);
        var play = Buttons.Primary(page, Words.Plain("Level 12"), "play", ButtonSize.Play).AtMiddle(32, Measures.Of(340, phone: 240));
        Buttons.AddLine(play, Words.Plain("Harbour at dawn"));
        Motion.Breathe(play.Node);

        float top = 150;
        foreach (var size in (ReadOnlySpan<ButtonSize>)[ButtonSize.Small, ButtonSize.Normal, ButtonSize.Large])
        {
            var row = new Node("Row", page).At(0, top, page.Width, size.Height);
            row.Add(new Row { Spacing = Measures.Of(20, phone: 8), Align = new(0.5f) });
            PutAll(row, size);
            top += size.Height + 24;
        }
        var disabled = new Node("Row", page).At(0, top, page.Width, ButtonSize.Normal.Height);
        disabled.Add(new Row { Spacing = Measures.Of(20, phone: 8), Align = new(0.5f) });
        PutAll(disabled, ButtonSize.Normal);
        foreach (var button in disabled.AllBelow<SimpleButton>()) button.Interactable = false;

        var round = new Node("Row", page).At(0, top + 90, page.Width, 48);
        round.Add(new Row { Spacing = 16, Align = new(0.5f) });
        foreach (var icon in (ReadOnlySpan<string>)["back", "gear", "pause", "info", "trophy"]) Buttons.Round(round, icon);
        Buttons.Text(round, Words.Plain("Not now"));
        HintButton.Put(page).AtMiddle(top + 170).ShowPrice(50);
    }

    private static void PutAll(Node row, ButtonSize size)
    {
        Buttons.Primary(row, Words.Plain("Play"), "play", size);
        Buttons.Secondary(row, Words.Plain("Menu"), "home", size);
        if (Measures.IsPhone) return;
        Buttons.Coin(row, Words.Plain("Buy"), 90, size);
        Buttons.Video(row, Words.Plain("+1 life"), size);
    }
}
