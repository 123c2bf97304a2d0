namespace Twinsight.Framework.UI.Elements;

/// <summary>Tells the colour of the graphic on its node; a transparent black while there is none.</summary>
public sealed class ColorProviderGraphic : Component, IColorProvider
{
    private Graphic? _graphic;

    public SKColor GetColor => (_graphic ??= Node.Get<Graphic>())?.Color ?? SKColor.Empty;
}
