namespace Twinsight.Engine;

/// <summary>The alignment of a text in its node.</summary>
public readonly record struct TextAlign(HorizontalAlign Horizontal, VerticalAlign Vertical = VerticalAlign.Top)
{
    /// <summary>Centred in both directions, as on a button.</summary>
    public static TextAlign Centred => new(HorizontalAlign.Centre, VerticalAlign.Capline);
}
