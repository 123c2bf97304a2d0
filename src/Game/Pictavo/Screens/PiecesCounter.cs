/*
 * Put builds the panel once, as an upright card or a flat strip, and attaches a component that
 * keeps just the parts that change later. Show writes the counts and GroupProgress moves the bar;
 * neither updates the other.
 */
namespace Twinsight.Game.Pictavo;

/// <summary>Says how many pieces are placed, and how far the current group is.</summary>
public sealed class PiecesCounter : Component
{
    /// <summary>
    /// Two texts, because the total has a tone of its own.
    /// </summary>
    private readonly Text _placed, _all;
    private readonly ProgressBar _bar;

    private PiecesCounter(Text placed, Text all, ProgressBar bar) => (_placed, _all, _bar) = (placed, all, bar);

    /// <summary>0 to 1.</summary>
    public float GroupProgress
    {
        set => _bar.Value = value;
    }

    /// <param name="isCard">A card beside the picture; else a part of the bar above it.</param>
    public static PiecesCounter Put(Node parent, bool isCard)
    {
        var card = Cards.Card(parent, isCard ? 24 : Plate.Pill);
        card.Node.Name = "Pieces";
        var line = new Node("Line", card.Node);
        line.Add(new Row { Spacing = isCard ? 12 : 8, Align = new Vector2(0.5f) });
        Pictures.Icon(line, "puzzle", isCard ? 30 : 22, Tone.TealText);
        var numbers = new Node("Numbers", line);
        numbers.Add(new Row { Align = new Vector2(0.5f) });
        var style = TypeStyle.H3.At(isCard ? 32 : 18);
        var placed = Labels.Line(numbers, style, 0);
        var all = Labels.Line(numbers, style.In(Tone.Ink3), Words.Plain(""));
        var bar = ProgressBar.Put(card.Node, 0, height: isCard ? 14 : 8);
        if (isCard)
        {
            // Stacked: the bar lies below the line, with equal side margins (24 + 144 + 24 = 192).
            card.Node.Size = new Vector2(192, 112);
            line.At(0, 18, 192, 42);
            bar.Node.At(24, 72, 144, 14);
        }
        else
        {
            // Side by side: the line ends at 98, the bar starts at 104 and is centred in height
            // (16 + 8 + 16 = 40).
            card.Node.Size = new Vector2(176, 40);
            line.At(14, 0, 84, 40);
            bar.Node.At(104, 16, 58, 8);
        }
        return card.Node.Add(new PiecesCounter(placed, all, bar));
    }

    /// <summary>
    /// Show(3, 12) reads as 3/12, since the slash belongs to the second text.
    /// </summary>
    public void Show(int placed, int all)
    {
        _placed.Say(placed);
        _all.Say(Words.Plain($"/{all}"));
    }
}
