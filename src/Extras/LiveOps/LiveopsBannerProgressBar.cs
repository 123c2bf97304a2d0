using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>A progress bar with the number of completed levels and the total.</summary>
public sealed class LiveopsBannerProgressBar : Component
{
    private const float Height = 28;

    private readonly ProgressBar _progressLine;
    private readonly Text _progressText;

    private LiveopsBannerProgressBar(ProgressBar progressLine, Text progressText) => (_progressLine, _progressText) = (progressLine, progressText);

    public static LiveopsBannerProgressBar Put(Node parent)
    {
        var line = ProgressBar.Put(parent, 0, ButtonColors.Honey, Height);
        return line.Node.Add(new LiveopsBannerProgressBar(line, Labels.Line(line.Node, TypeStyle.Small.In(Tone.Ink), Words.Plain(""))));
    }

    /// <param name="currentValue">The completed number; it is clamped to the target.</param>
    public void UpdateValue(int currentValue, int targetValue)
    {
        int shown = Math.Clamp(currentValue, 0, Math.Max(0, targetValue));
        _progressLine.Value = shown == 0 ? 0 : (float)shown / targetValue;
        _progressText.SetText(Words.Plain(FormatProgress(shown, targetValue)));
    }

    /// <summary>Formats both numbers. The event's own text for this may have wrong placeholders.</summary>
    private static string FormatProgress(int shown, int target)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_postcard_progress), shown, target);
        }
        catch (FormatException e)
        {
            Log.Error($"[liveops] The event's text {LiveOpsLKeys.liveops_postcard_progress} can't be used as a format for two numbers; the numbers are shown without it.", e);
            return string.Create(CultureInfo.InvariantCulture, $"{shown}/{target}");
        }
    }
}
