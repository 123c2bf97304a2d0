using System.Globalization;
using System.Text.RegularExpressions;

namespace Twinsight.Game.Pictavo;

/// <summary>Knows how many seconds lie between two breaks in the game of picture pieces: fewer, the more pictures a player has completed.</summary>
public sealed partial class PictavoGsInterDelay
{
    private const int UsualDelay = 3600;

    // In the order in which they were read.
    private readonly List<(int Completed, int Seconds)> _delays = [];

    /// <param name="text">"1=3600,4=180": from one picture on an hour, from four on three minutes. A text that can't be read changes nothing.</param>
    public void Init(string? text)
    {
        if (text == null || !Form().IsMatch(text)) return;
        _delays.Clear();
        foreach (string part in text.Split(','))
        {
            if (part.Split('=') is not [var from, var delay] || !TryRead(from, out int completed) || !TryRead(delay, out int seconds)) continue;
            if (!_delays.Exists(d => d.Completed == completed)) _delays.Add((completed, seconds));
        }
    }

    public int GetDelay(int completedLevels)
    {
        int delay = UsualDelay;
        foreach (var (completed, seconds) in _delays)
        {
            if (completed > completedLevels) break;
            delay = seconds;
        }
        return delay;
    }

    private static bool TryRead(string text, out int number) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number);

    [GeneratedRegex(@"^[0-9]+=+[0-9]+(,[0-9]+=+[0-9]+)*\z")]
    private static partial Regex Form();
}
