/*
 * Swaps the global safe area detector for one that reports a smaller box, then builds controls and
 * borders that react to it. The component is both that detector and the keeper of the old one: it
 * stores the previous detector when constructed and puts it back when destroyed.
 */
namespace Twinsight.Gallery;

/// <summary>Simulates a screen with covered edges, such as a phone's notch; red borders mark the covered parts.</summary>
internal sealed class SafeAreaPage : Component, ISafeAreaDetector
{
    /// <summary>
    /// Read during construction, so it must run before Build assigns the new detector; otherwise
    /// OnDestroy would restore this component itself.
    /// </summary>
    private readonly ISafeAreaDetector _before = ScreenUtils.SafeAreaDetector;

    [GalleryPage("safe-area", IsScreen = false)]
    public static void Build(Node page)
    {
        ScreenUtils.SafeAreaDetector = page.Add(new SafeAreaPage());
        page.Add(new ScreenBackground());
        var content = new Node("Content", page).Stretch();
        // Sits on the content node and not on the page, so the background isn't held inside the
        // safe area.
        content.Add(new SafeAreaContent());
        Buttons.Round(content, "back").At(24, 12);
        Buttons.Round(content, "gear").AtRight(24, 12);
        Labels.H2(content, Words.Plain("Safe area")).AtMiddle(20);

        Node Border(Edge edge)
        {
            var border = Cards.Put(page, Tone.RoseSoft, 0).Node.Stretch();
            return border.Inset(edge, 0, 0);
        }
        var borders = new SafeAreaBorders { Top = Border(Edge.Top), Bottom = Border(Edge.Bottom), Left = Border(Edge.Left), Right = Border(Edge.Right) };
        borders.SetFullScreen(page);
        page.Add(borders);

        var half = new Node("Half", page) { Size = new Vector2(280, 44) };
        half.Add(new PercentOfParentHeight { Percent = 50, SafeArea = borders });
        half.Add(new Plate { Radius = Plate.Pill }).In(Tone.TealSoft);
        new Node("Words", half).Stretch().Add(new Text("Half-way up the safe area", 16, 700, Tones.TealText) { Wraps = false, Align = TextAlign.Centred });
    }

    public Box SafeArea()
    {
        // Both vectors are fractions of the current screen, so the box follows its size: 1000 by
        // 800 gives (30, 40) and (940, 696).
        var size = App.Current.Screen.Size;
        return new Box(size * new Vector2(0.03f, 0.05f), size * new Vector2(0.94f, 0.87f));
    }

    protected override void OnDestroy() => ScreenUtils.SafeAreaDetector = _before;
}
