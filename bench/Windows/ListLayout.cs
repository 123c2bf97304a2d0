namespace Twinsight.Bench.Windows;

/// <summary>Builds a card with 28 rows of an icon, two texts and a button, which makes 200 nodes.</summary>
internal static class ListLayout
{
    public static ListView Build(Node window)
    {
        window.Add(new Ground());
        var card = Cards.Card(window).Node;
        card.Size = new Vector2(600, 700);
        card.Add(new Column { Padding = new(16), Spacing = 4, ExpandWidth = true });
        for (int i = 0; i < 28; i++)
        {
            var row = Cards.Inset(card).Node;
            row.Add(new Row { Padding = new(12, 4), Spacing = 12 });
            Pictures.Icon(row, "gear", 24);
            Labels.H3(row, CommonTexts.NoInternetTitle);
            Labels.Small(row, i);
            Buttons.Text(row, CommonTexts.Ok);
        }
        return new ListView { Done = Buttons.Primary(window, CommonTexts.Ok) };
    }
}
