namespace Twinsight.Framework.UI.Windows;

/// <summary>Builds the loading screen: a magnifying glass that circles over the ground, and the way back.</summary>
public static class LoadingLayout
{
    public static LoadingScreen Build(Node window)
    {
        var body = new Node("Body", window).Stretch();
        body.Add(new Ground());
        // It comes softly but goes at once, so that what waits for its end never overtakes it.
        window.Add(new PopupShowAnimation(body.Add(new Group())) { ContentScale = 1 });
        var glass = Pictures.Icon(body, "search", 96, Tone.Coral).Node;
        var text = Labels.H3(body, CommonTexts.Loading);
        (text.Wraps, text.Node.Offset) = (false, new Vector2(0, -116));
        var back = Buttons.Round(body, "back").At(Measures.Of(24, phone: 12), Measures.Of(20, phone: 10));
        return new LoadingScreen(back, glass);
    }
}
