namespace Twinsight.Engine;

/// <summary>Where a text stands in its field.</summary>
public readonly record struct TextAlign(TextAcross Across, TextDown Down = TextDown.Top)
{
    /// <summary>In the middle both ways, as on a button.</summary>
    public static TextAlign Centred => new(TextAcross.Centre, TextDown.Capline);
}
