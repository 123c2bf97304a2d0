namespace Twinsight.Game;

/// <summary>Gives a sprite a colour for each theme.</summary>
public sealed class ThemedSpriteRenderer(Sprite spriteRenderer, SKColor lightThemeColor, SKColor darkThemeColor) : AbstractThemeComponent
{
    public override void OnThemeChanged(Theme theme) => spriteRenderer.Color = theme == Theme.Light ? lightThemeColor : darkThemeColor;
}
