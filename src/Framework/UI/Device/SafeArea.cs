namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps something within the part of the screen that nothing covers.</summary>
public interface ISafeArea
{
    /// <summary>Raised after each adaptation.</summary>
    event Action? Applied;

    bool IsApplied { get; }

    void Apply();
}

/// <summary>The base of the safe areas that windows point to. Each adapts itself again whenever the screen has changed.</summary>
public abstract class SafeAreaBase : Component, ISafeArea
{
    private (Box Area, Vector2 Screen, Vector2 Size) _last;

    public event Action? Applied;

    public virtual bool IsApplied { get; protected set; }

    /// <summary>What covers the whole screen and gives the measure.</summary>
    protected abstract Node? FullScreen { get; }

    private (Box, Vector2, Vector2) Now => (ScreenUtils.SafeArea, App.Current.Screen.Size, FullScreen?.Size ?? Vector2.Zero);

    public virtual void Apply()
    {
        if (FullScreen is not { } full) return;
        _last = Now;
        Adapt(ScreenUtils.ScaledSafeArea(full), full.Size);
        IsApplied = true;
        Applied?.Invoke();
    }

    /// <summary>The screen was turned.</summary>
    public virtual void OnRotate(QuorScreenOrientation newOrientation) => Apply();

    /// <summary>Takes over a safe area, given in the units of what covers the screen.</summary>
    protected abstract void Adapt(Box safe, Vector2 full);

    protected override void OnLateUpdate()
    {
        if (_last != Now) Apply();
    }

    protected override void OnResize()
    {
        if (_last != Now) Apply();
    }
}

/// <summary>Keeps its node between what is covered at the top and at the bottom of the screen. The node's parent covers the screen.</summary>
public sealed class SafeAreaContent : SafeAreaBase
{
    public bool IgnoreTop { get; init; }

    public bool IgnoreBottom { get; init; }

    /// <summary>The height that is covered, whether it is ignored or not.</summary>
    public float TopSafeAreaSize { get; private set; }

    /// <inheritdoc cref="TopSafeAreaSize"/>
    public float BottomSafeAreaSize { get; private set; }

    protected override Node? FullScreen => Node.Parent;

    protected override void Adapt(Box safe, Vector2 full)
    {
        (TopSafeAreaSize, BottomSafeAreaSize) = (full.Y - safe.Top, safe.Bottom);
        Node.Stretch(0, IgnoreTop ? 0 : TopSafeAreaSize, 0, IgnoreBottom ? 0 : BottomSafeAreaSize);
    }
}
