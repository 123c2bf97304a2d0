namespace Twinsight.Framework.UI.Elements;

/// <summary>The time that is left for a level; when little is left it turns red.</summary>
public sealed class TimerLabel : Component
{
    private readonly Image _clock;
    private readonly Text _text;
    private int _seconds = -1;
    private bool _isLow;

    private TimerLabel(Image clock, Text text) => (_clock, _text) = (clock, text);

    public int Seconds
    {
        get => _seconds;
        set
        {
            if (_seconds == value) return;
            _seconds = value;
            _text.Content = $"{value / 60:00}:{value % 60:00}";
        }
    }

    public bool IsLow
    {
        get => _isLow;
        set
        {
            if (_isLow == value) return;
            _isLow = value;
            var tone = value ? Tone.Rose : Tone.Ink;
            _clock.In(tone);
            _text.In(tone);
        }
    }

    public static TimerLabel Put(Node parent, int seconds)
    {
        var node = new Node("Timer", parent).AsRow(gap: 8);
        return node.Add(new TimerLabel(Pictures.Icon(node, "clock", 28, Tone.Ink), Labels.Line(node, TypeStyle.H2.At(28), Words.Plain("")))
        {
            Seconds = seconds,
        });
    }
}
