namespace Twinsight.Framework.UI.Screens;

/// <summary>The base of the safe areas that windows point to. Each adapts itself again whenever the screen has changed.</summary>
public abstract class SafeAreaBase : Component, ISafeArea
{
    private (Box Area, Vector2 Screen, Vector2 Size) _last;

    public virtual event Action? Applied;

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
