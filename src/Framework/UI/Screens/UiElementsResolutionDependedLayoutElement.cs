namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps the height that the layout item on the node wants the same on the screen.</summary>
public sealed class UiElementsResolutionDependedLayoutElement : ResolutionDepended
{
    private float _minHeight, _preferredHeight;

    protected override void Measure()
    {
        var element = Node.Need<LayoutItem>();
        (_minHeight, _preferredHeight) = (element.MinHeight, element.PreferredHeight);
    }

    protected override void Apply(float scale)
    {
        var element = Node.Need<LayoutItem>();
        (element.MinHeight, element.PreferredHeight) = (_minHeight / scale, _preferredHeight / scale);
    }
}
