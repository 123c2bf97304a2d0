namespace Twinsight.Game;

/// <summary>Gives the plain text on its node a font and a colour for each theme. That it keeps its font is not foreseen.</summary>
public sealed class ThemedLumenText(params SKColor[] textColors) : ThemedRichText(textColors)
{
    protected override void ApplyLook(Text target, Theme theme)
    {
        if (ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.NoChangeFont) Log.Error($"{ThemeChangedFontBehaviour} are not implemented");
        base.ApplyLook(target, theme);
    }
}
