namespace Twinsight.Framework.UI.Look;

/// <summary>How large a button is, its words and the space beside them.</summary>
public sealed record ButtonSize(float Height, float Text, float Padding)
{
    public static readonly ButtonSize Small = new(42, 16, 20);
    public static readonly ButtonSize Normal = new(56, 20, 28);
    public static readonly ButtonSize Large = new(68, 24, 36);

    /// <summary>The one button that starts a level.</summary>
    public static ButtonSize Play => Measures.Of(new ButtonSize(84, 32, 44), phone: new ButtonSize(64, 25, 36));
}
