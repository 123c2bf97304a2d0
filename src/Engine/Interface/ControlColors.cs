namespace Twinsight.Engine;

/// <summary>The colours that a control's graphic is multiplied with in each state.</summary>
public sealed record ControlColors
{
    public static readonly ControlColors Default = new();

    /// <summary>The same colours in all states, for controls that show their state in other ways.</summary>
    public static readonly ControlColors Unchanged = new() { Pressed = SKColors.White, Disabled = SKColors.White };

    public SKColor Normal { get; init; } = SKColors.White;
    public SKColor Selected { get; init; } = SKColors.White;
    public SKColor Hovered { get; init; } = SKColors.White;
    public SKColor Pressed { get; init; } = new(0xF5, 0xF5, 0xF5);
    public SKColor Disabled { get; init; } = SKColors.White.WithAlpha(0x80);

    /// <summary>The length of a colour change in seconds.</summary>
    public float Seconds { get; init; } = 0.12f;

    public SKColor Of(ControlState state) => state switch
    {
        ControlState.Selected => Selected,
        ControlState.Hovered => Hovered,
        ControlState.Pressed => Pressed,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}
