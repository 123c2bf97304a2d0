namespace Twinsight.Engine;

/// <summary>The alignment of a text in its node.</summary>
public readonly record struct TextAlign(TextAcross Across, TextDown Down = TextDown.Top)
{
    /// <summary>Centred in both directions, as on a button.</summary>
    public static TextAlign Centred => new(TextAcross.Centre, TextDown.Capline);
}
