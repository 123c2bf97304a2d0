using System.Globalization;
using System.Text.RegularExpressions;

namespace Twinsight.Game.Pictavo;

/// <summary>Knows the minimum time between two breaks in the picture-pieces game, which depends on the number of completed pictures.</summary>
public sealed partial class PictavoGsInterDelay
{
    private const int UsualDelay = 3600;

    // In the order of the setting's text.
    private readonly List<(int Completed, int Seconds)> _delays = [];

    /// <param name="text">"1=3600,4=180" means an hour from the first completed picture on, three minutes from the fourth. An invalid text is ignored.</param>
    public void Init(string? text)
    {
        if (text == null || !DelaysPattern().IsMatch(text)) return;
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
    private static partial Regex DelaysPattern();
}
