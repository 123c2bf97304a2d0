namespace Twinsight.Framework.UI.Screens;

/// <summary>The base of components that keep heights constant in pixels, at any scale of the canvas.</summary>
public abstract class ResolutionDepended : Component
{
    private Canvas? _canvas;
    private float _scale;

    /// <summary>Stores the original heights.</summary>
    protected abstract void StoreHeights();

    /// <param name="scale">The number of pixels per canvas unit.</param>
    protected abstract void Apply(float scale);

    protected override void OnStart()
    {
        _canvas = Node.GetAbove<Canvas>();
        StoreHeights();
        UpdateScale();
    }

    protected override void OnLateUpdate() => UpdateScale();

    private void UpdateScale()
    {
        if (_canvas == null || ScreenUtils.GetScaleForExpandMode(_canvas) is var scale && scale == _scale) return;
        _scale = scale;
        Apply(scale);
    }
}

/// <summary>Keeps the minimum and preferred height of the layout item on the node constant in pixels.</summary>
public sealed class UiElementsResolutionDependedLayoutElement : ResolutionDepended
{
    private float _minHeight, _preferredHeight;

    protected override void StoreHeights()
    {
        var element = Node.GetOrAdd<LayoutItem>();
        (_minHeight, _preferredHeight) = (element.MinHeight, element.PreferredHeight);
    }

    protected override void Apply(float scale)
    {
        var element = Node.GetOrAdd<LayoutItem>();
        (element.MinHeight, element.PreferredHeight) = (_minHeight / scale, _preferredHeight / scale);
    }
}

/// <summary>Keeps the node's height constant in pixels.</summary>
public sealed class UiElementsResolutionDependedObject : ResolutionDepended
{
    private float _height;

    protected override void StoreHeights() => _height = Node.Height;

    protected override void Apply(float scale) => Node.Height = _height / scale;
}
