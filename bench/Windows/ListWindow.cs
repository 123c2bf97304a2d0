namespace Twinsight.Bench.Windows;

/// <summary>A window with a long list of settings.</summary>
internal sealed class ListWindow(SimpleButton done) : AbstractWindowViewController
{
    public override string ScreenId => "List";

    /// <summary>Builds a card with 28 rows of an icon, two texts and a button, which makes 200 nodes.</summary>
    public static ListWindow Build(Node window)
    {
        window.Add(new ScreenBackground());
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
        return new ListWindow(Buttons.Primary(window, CommonTexts.Ok));
    }

    protected override void OnSubscribe() => done.Subscribe(() => _manager.Back());
}
