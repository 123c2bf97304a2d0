namespace Twinsight.Game;

/// <summary>The progress of a stage: a pill on the bar shows the number of levels won, and the number of the stage's last level follows the bar.</summary>
public sealed class StageBar : Component
{
    private const float Height = 28, Thickness = 12, Ring = 3, PillWidth = 40, LongPillWidth = 50;

    // White text must be readable on this colour in both themes.
    private static readonly SKColor Teal = new(0x0A, 0x74, 0x68);

    private readonly ProgressBar _bar;
    private readonly Node _pill;
    private readonly Text _won, _last;
    private readonly Tooltip _tip;

    private StageBar(ProgressBar bar, Node pill, Text won, Text last, Tooltip tip) => (_bar, _pill, _won, _last, _tip) = (bar, pill, won, last, tip);

    private static float Width => Measures.Of(220, phone: 124);

    /// <summary>Adds the bar to a row.</summary>
    public static StageBar Put(Node row)
    {
        var node = new Node("Way", row).AsRow(gap: 12);
        var way = new Node("Bar", node) { Size = new Vector2(Width, Height) };
        way.Add(new LayoutItem { MinWidth = Width, PreferredWidth = Width, MinHeight = Height, PreferredHeight = Height });
        var bar = ProgressBar.Put(way, 0);
        bar.Node.Stretch().Inset(Edge.Top, (Height - Thickness) / 2, Thickness);
        var pill = Cards.Put(way, Tone.Surface).Themed(static p => p.Shadows = [new(0, 4, 8, Tones.ShadowMiddle)]).Node;
        (pill.Anchor, pill.Size) = (new Vector2(0, 0.5f), new Vector2(PillWidth, Height) + new Vector2(2 * Ring));
        var face = new Node("Face", pill).Stretch(Ring, Ring, Ring, Ring).Add(new Plate { Radius = Plate.Pill, Color = Teal });
        var won = Labels.Line(face.Node, TypeStyle.H3.WithSize(16).In(Tone.White), Words.Plain(""));
        var end = new Node("End", node).AsRow(gap: 5);
        Pictures.Icon(end, "flag", 20, Tone.Ink2);
        end.Add(new InputCatcher());
        return node.Add(new StageBar(bar, pill, won, Labels.Line(end, TypeStyle.H3, Words.Plain("")), Tooltip.Put(end, default)));
    }

    public void Show(RowDataStage stage)
    {
        _won.SetText(stage.Done);
        _last.SetText(stage.Total);
        _tip.Words = Words.Format("stage_end", stage.Total);
        float pill = stage.Done > 99 ? LongPillWidth : PillWidth;
        // The pill stays within the bar, and the bar is filled up to the pill.
        float at = Math.Clamp(Width * stage.CompletedShare, pill / 2, Width - pill / 2);
        _pill.Width = pill + 2 * Ring;
        _pill.Offset = new Vector2(at, 0);
        _bar.Show(at / Width);
    }
}
