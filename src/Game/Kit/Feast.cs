namespace Twinsight.Game;

/// <summary>
/// Gives a win its pace, on the screen of the level and on the page after it: the first one takes its
/// time, later ones less, and a click, Enter or Space goes to the end at once.
/// </summary>
/// <remarks>It stands on a window, where time passes faster for all that moves. So nothing that is celebrated has to know of it.</remarks>
public sealed class Feast : Component
{
    // At once is a few frames: what follows from the end of something else begins with the next one.
    private const float Later = 2.4f, AtOnce = 60;

    // Whoever has found the last difference may still be clicking.
    private const float Deaf = 0.5f, AfterEnd = 1;

    private static readonly PerApp<Feast> Last = new();

    private float _pace = 1, _heard, _left;

    /// <summary>How much faster than usual time passes on the window that celebrates, or did so last.</summary>
    public static float Pace => Last.Value?._pace ?? 1;

    /// <summary>Whether the player wants to see no more of it.</summary>
    public bool IsCut => _pace == AtOnce;

    /// <param name="isFirst">Whether this is the player's first win.</param>
    public void Begin(bool isFirst) => Begin(isFirst ? 1 : Later, Deaf);

    /// <summary>Goes on at the pace of the window before.</summary>
    public void GoOn() => Begin(Pace, 0);

    /// <summary>There is something to be pressed now.</summary>
    public void End()
    {
        if (_left == float.PositiveInfinity) _left = AfterEnd;
    }

    /// <summary>The window is left: that takes its usual time, however soon it comes.</summary>
    public void Stop() => _left = 0;

    protected override void OnUpdate()
    {
        if (_left <= 0) return;
        float delta = App.Current.Clock.RealDelta;
        if (_left == float.PositiveInfinity && (_heard -= delta) <= 0) Listen();
        _left -= delta;
        if (_pace > 1) App.Current.Tweens.Hasten(Node, delta * (_pace - 1));
    }

    private void Begin(float pace, float deaf) => (Last.Value, _pace, _heard, _left) = (this, pace, deaf, float.PositiveInfinity);

    private void Listen()
    {
        var input = App.Current.Input;
        if (IsCut || !input.WentDown && !input.WasPressed(Key.Enter) && !input.WasPressed(Key.Space)) return;
        _pace = AtOnce;
        SoundsManager.StopAll();
    }
}
