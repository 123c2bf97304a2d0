namespace Twinsight.Game;

/// <summary>Gives the image on its node a material for each theme.</summary>
public sealed class ThemedImageMaterial(Material? light, Material? dark) : AbstractThemeComponent
{
    public override void OnThemeChanged(Theme theme)
    {
        if (Node.Get<Image>() is not { } image) return;
        image.Material = theme switch
        {
            Theme.Light => light,
            Theme.Dark => dark,
            _ => throw new ArgumentOutOfRangeException(nameof(theme), theme, "An image has no material for this theme."),
        };
    }
}
