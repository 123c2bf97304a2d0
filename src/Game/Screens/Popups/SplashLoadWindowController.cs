namespace Twinsight.Game;

/// <summary>The first thing that a player sees: the game's mark and name, while the levels' lists come.</summary>
public sealed class SplashLoadWindowController : AbstractWindowController<SplashLoadWindowView>
{
    public override string ScreenId => "SplashScreen";

    public static SplashLoadWindowView Build(Node window)
    {
        window.Add(new Ground());
        return new SplashLoadWindowView(Splash.Put(window));
    }

    /// <summary>Calls when the mark has been seen, at once if it has.</summary>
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

/// <summary>What a player sees of the splash; a click ends it.</summary>
public sealed class SplashLoadWindowView(Splash splash) : AbstractWindowView, IClickListener
{
    /// <summary>Raised when the mark has winked.</summary>
    public event Action? EndAnimation;

    public bool IsAnimationFinished { get; private set; }

    public void PlayAnimation()
    {
        // A new player has seen it while agreeing.
        if (Opening.Current != null)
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
        splash.Settle();
        End();
    }

    private void End()
    {
        if (IsAnimationFinished) return;
        IsAnimationFinished = true;
        EndAnimation?.Invoke();
    }
}
