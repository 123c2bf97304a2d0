namespace Twinsight.Game;

/// <summary>Gives the image on its node a picture and a colour for each theme.</summary>
public sealed class ThemedImage(params SKColor[] imageColors) : ThemedGraphic<Image>(imageColors)
{
    public ThemeChangedTextureBehaviour ThemeChangedTextureBehaviour { get; init; } = ThemeChangedTextureBehaviour.DifferentTextures;

    /// <summary>For the light and the dark theme; with none the image keeps its own.</summary>
    public Picture?[] ImageSprites { get; init; } = [];

    protected override void ApplyLook(Image target, Theme theme)
    {
        if (ImageSprites.Length == 0 || ThemeChangedTextureBehaviour == ThemeChangedTextureBehaviour.NoChangeTexture) return;
        target.Picture = ImageSprites[ThemeChangedTextureBehaviour == ThemeChangedTextureBehaviour.SameTexture ? 0 : (int)theme];
    }
}
