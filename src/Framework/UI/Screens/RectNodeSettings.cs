/*
 * Holds the placement that DeviceSpecificRectNode copies onto a node; by default anchors and pivot
 * are (0.5, 0.5), the rest zero.
 */
namespace Twinsight.Framework.UI.Screens;

/// <summary>Where a node is and how large.</summary>
public sealed record RectNodeSettings
{
    public Vector2 AnchorMin { get; init; } = new(0.5f);

    public Vector2 AnchorMax { get; init; } = new(0.5f);

    public Vector2 Pivot { get; init; } = new(0.5f);

    public Vector2 SizeDelta { get; init; }

    public Vector2 AnchoredPosition { get; init; }
}
