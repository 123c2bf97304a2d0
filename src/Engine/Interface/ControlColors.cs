using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>What a control's colours are multiplied with in each state; above 1 brightens.</summary>
public sealed record ControlColors
{
    public static readonly ControlColors Default = new();

    /// <summary>For controls that show their state in another way.</summary>
    public static readonly ControlColors Unchanged = new() { Hovered = Gray(1), Pressed = Gray(1), Disabled = Gray(1) };

    public SKColorF Normal { get; init; } = Gray(1);
    public SKColorF Selected { get; init; } = Gray(1);
    public SKColorF Hovered { get; init; } = Gray(1.06f);
    public SKColorF Pressed { get; init; } = Gray(0.96f);
    public SKColorF Disabled { get; init; } = new(1, 1, 1, 0.5f);

    /// <summary>How long a change of colour takes.</summary>
    public float Seconds { get; init; } = 0.12f;

    public SKColorF Of(ControlState state) => state switch
    {
        ControlState.Selected => Selected,
        ControlState.Hovered => Hovered,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };

    private static SKColorF Gray(float light) => new(light, light, light);
}
