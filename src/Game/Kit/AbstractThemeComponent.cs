namespace Twinsight.Game;

/// <summary>The base of what has a look of its own for each of the game's themes. It follows them also while it is hidden.</summary>
public abstract class AbstractThemeComponent : Component, IThemeListener
{
    private TwinsightThemeManager? _manager;

    protected static Theme CurrentTheme => TwinsightThemeManager.Instance?.CurrentTheme ?? Theme.Light;

    public virtual void Subscribe()
    {
        OnThemeChanged(CurrentTheme);
        _manager = TwinsightThemeManager.Instance;
        _manager?.Subscribe(OnThemeChanged);
    }

    public virtual void Unsubscribe() => _manager?.Unsubscribe(OnThemeChanged);

    public abstract void OnThemeChanged(Theme theme);

    protected override void OnEnable() => OnThemeChanged(CurrentTheme);

    protected override void OnStart() => Subscribe();

    protected override void OnDestroy() => Unsubscribe();
}
