namespace Twinsight.Game;

/// <summary>The splash screen: the game's logo and name, shown while the catalogues of levels are loaded.</summary>
public sealed class SplashLoadWindowController : AbstractWindowController<SplashLoadWindowView>
{
    public override string ScreenId => "SplashScreen";

    public static SplashLoadWindowView Build(Node window)
    {
        window.Add(new ScreenBackground());
        return new SplashLoadWindowView(Splash.Put(window));
    }

    /// <summary>Calls an action when the logo's animation has ended, or at once if it already has.</summary>
    public void CallOnAnimationFinished(Action action)
    {
        if (_view.IsAnimationFinished)
        {
            action();
            return;
        }
        _view.EndAnimation += OnEnd;

        void OnEnd()
        {
            _view.EndAnimation -= OnEnd;
            action();
        }
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => { };
        _view.PlayAnimation();
    }
}

/// <summary>The view of the splash screen. A click ends the animation.</summary>
public sealed class SplashLoadWindowView(Splash splash) : AbstractWindowView, IClickListener
{
    /// <summary>Raised when the logo's animation has ended.</summary>
    public event Action? EndAnimation;

    public bool IsAnimationFinished { get; private set; }

    public void PlayAnimation()
    {
        // A new player has already seen the animation on the consent screen.
        if (FirstLevelTransition.Current != null)
        {
            End();
            return;
        }
        splash.Play();
        Tween.Call(Splash.Seconds, End, this);
    }

    void IClickListener.OnClick(Pointer pointer)
    {
        if (IsAnimationFinished) return;
        splash.SkipAnimation();
        End();
    }

    private void End()
    {
        if (IsAnimationFinished) return;
        IsAnimationFinished = true;
        EndAnimation?.Invoke();
    }
}
