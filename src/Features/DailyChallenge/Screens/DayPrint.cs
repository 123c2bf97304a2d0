namespace Twinsight.DailyChallenge;

/// <summary>The picture that waits on the chosen day, as the print that will be played: a press on it plays, and it goes ahead into the level.</summary>
public sealed class DayPrint : Component
{
    private const float Mark = 72;
    private const double FadeSeconds = 0.3, RiseSeconds = 0.35;

    private readonly Print _print;
    private readonly Node _head;

    private DayPrint(Print print, Node head) => (_print, _head) = (print, head);

    /// <summary>How far its frame reaches up beyond it, for what a page of the calendar shows there.</summary>
    public float Head
    {
        set => _head.Stretch(0, -value);
    }

    public static DayPrint Put(Node parent)
    {
        var node = new Node("Print", parent);
        // Its frame is like the card of the days beside it, and throws the shadow for both.
        var head = Cards.Put(node, DailyThemeColorKey.back_calendar_month, Measures.Of(22, phone: 16)).Themed(static plate => plate.Shadows = Elevation.Middle);
        var print = Print.PutBlank(node, Mark);
        print.Node.Stretch().Need<Plate>().In(DailyThemeColorKey.back_calendar_month).Themed(static plate => plate.Shadows = []);
        return node.Add(new DayPrint(print, head.Node));
    }

    /// <summary>Puts over its place, and over the pages that move between, what a press on it presses: the same as <paramref name="play"/>.</summary>
    public static Node PutPress(Node parent, Button play)
    {
        var node = new Node("Print's press", parent);
        node.Add(new InputCatcher());
        // By key the button itself is enough.
        node.Add(new Button { IsForPointers = true, Colors = ControlColors.Unchanged }).Clicked += play.Press;
        return node;
    }

    /// <param name="picture">It belongs to the print from now on; null while there is none.</param>
    public void Show(Texture? picture)
    {
        Forget();
        _print.Image.Picture = picture;
        _print.Image.AlphaTo(picture == null ? 0 : 1, FadeSeconds);
    }

    /// <summary>The level is about to begin.</summary>
    public void Rise()
    {
        if (_print.Image.Picture is { } picture) FlyingPrint.Rise(_print.Node, picture).ToMiddle(RiseSeconds);
    }

    protected override void OnDestroy() => Forget();

    private void Forget() => (_print.Image.Picture as Texture)?.Dispose();
}
