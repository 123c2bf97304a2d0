namespace Twinsight.Game.Pictavo;

/// <summary>Shows how many pieces of the picture are placed, and the progress of the current group in a bar.</summary>
public sealed class PiecesCounter : Component
{
    private readonly Text _numbers;
    private readonly ProgressBar _bar;
    private int _placed, _all;

    private PiecesCounter(Text numbers, ProgressBar bar)
    {
        (_numbers, _bar) = (numbers, bar);
        numbers.Themed(_ => UpdateText());
    }

    /// <param name="isCard">True for a card beside the picture, false for a flat element in the bar above it.</param>
    public static PiecesCounter Put(Node parent, bool isCard)
    {
        var card = Cards.Card(parent, isCard ? 24 : Plate.Pill);
        card.Node.Name = "Pieces";
        var line = new Node("Line", card.Node);
        line.Add(new Row { Spacing = isCard ? 12 : 8, Align = new Vector2(0.5f) });
        Pictures.Icon(line, "puzzle", isCard ? 30 : 22, Tone.TealText);
        var numbers = Labels.Line(line, TypeStyle.H3.WithSize(isCard ? 32 : 18), Words.Plain(""));
        var bar = ProgressBar.Put(card.Node, 0, height: isCard ? 14 : 8);
        if (isCard)
        {
            card.Node.Size = new Vector2(192, 112);
            line.At(0, 18, 192, 42);
            bar.Node.At(24, 72, 144, 14);
        }
        else
        {
            card.Node.Size = new Vector2(176, 40);
            line.At(14, 0, 84, 40);
            bar.Node.At(104, 16, 58, 8);
        }
        return card.Node.Add(new PiecesCounter(numbers, bar));
    }

    /// <param name="group">The placed part of the current group, from 0 to 1.</param>
    public void Show(int placed, int all, float group)
    {
        (_placed, _all) = (placed, all);
        _bar.Value = group;
        UpdateText();
    }

    private void UpdateText()
    {
        var pale = Tones.Ink3;
        _numbers.SetText(Words.Plain($"{_placed}<color=#{pale.Red:X2}{pale.Green:X2}{pale.Blue:X2}>/{_all}"));
    }
}
