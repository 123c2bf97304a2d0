namespace Twinsight.Framework.UI.Look;

/// <summary>How large a button is, its words and the space beside them.</summary>
public sealed record ButtonSize(float Height, float Text, float Padding)
{
    public float Icon { get; init; } = MathF.Round(Text * 1.3f);

    /// <summary>Between the icon and the words.</summary>
    public float Gap { get; init; } = 10;

    public static readonly ButtonSize Small = new(42, 16, 20);
    public static readonly ButtonSize Normal = new(56, 20, 28);
    public static readonly ButtonSize Large = new(68, 24, 36);

    /// <summary>The one button that starts a level.</summary>
    public static ButtonSize Play => Measures.Of(new ButtonSize(84, 32, 44) { Icon = 36, Gap = 14 }, phone: new ButtonSize(64, 25, 36));
}
