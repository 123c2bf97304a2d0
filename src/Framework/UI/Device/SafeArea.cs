namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps a node within the safe area: the part of the screen that no system element covers.</summary>
public interface ISafeArea
{
    /// <summary>Raised each time the safe area has been applied.</summary>
    event Action? Applied;

    bool IsApplied { get; }

    void Apply();
}

/// <summary>The base of safe areas for windows. They adapt automatically when the screen changes.</summary>
public abstract class SafeAreaBase : Component, ISafeArea
{
    private (Box Area, Vector2 Screen, Vector2 Size) _last;

    public event Action? Applied;

    public virtual bool IsApplied { get; protected set; }

    /// <summary>The node that fills the whole screen. The safe area is converted to its units.</summary>
    protected abstract Node? FullScreen { get; }

    private (Box, Vector2, Vector2) Now => (ScreenUtils.SafeArea, App.Current.Screen.Size, FullScreen?.Size ?? Vector2.Zero);

    public virtual void Apply()
    {
        if (FullScreen is not { } full) return;
        _last = Now;
        ApplySafeArea(ScreenUtils.ScaledSafeArea(full), full.Size);
        IsApplied = true;
        Applied?.Invoke();
    }

    /// <summary>Called when the screen was rotated.</summary>
    public virtual void OnRotate(QuorScreenOrientation newOrientation) => Apply();

    /// <summary>Applies the safe area, given in the units of <see cref="FullScreen"/>.</summary>
    protected abstract void ApplySafeArea(Box safe, Vector2 full);

    protected override void OnLateUpdate()
    {
        if (_last != Now) Apply();
    }

    protected override void OnResize()
    {
        if (_last != Now) Apply();
    }
}

/// <summary>Keeps its node between the covered areas at the top and bottom of the screen. The node's parent must fill the screen.</summary>
public sealed class SafeAreaContent : SafeAreaBase
{
    public bool IgnoreTop { get; init; }

    public bool IgnoreBottom { get; init; }

    /// <summary>The height of the covered area, even if it is ignored.</summary>
    public float TopSafeAreaSize { get; private set; }

    /// <inheritdoc cref="TopSafeAreaSize"/>
    public float BottomSafeAreaSize { get; private set; }

    protected override Node? FullScreen => Node.Parent;

    protected override void ApplySafeArea(Box safe, Vector2 full)
    {
        (TopSafeAreaSize, BottomSafeAreaSize) = (full.Y - safe.Top, safe.Bottom);
        Node.Stretch(0, IgnoreTop ? 0 : TopSafeAreaSize, 0, IgnoreBottom ? 0 : BottomSafeAreaSize);
    }
}
