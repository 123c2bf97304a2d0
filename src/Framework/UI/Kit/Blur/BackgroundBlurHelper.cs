namespace Twinsight.Framework.UI.Kit;

/// <summary>Keeps one very small blurred copy of the screen.</summary>
public static class BackgroundBlurHelper
{
    private const float Share = 0.05f;
    private const int Radius = 2;

    private static Component? _host;
    private static Texture? _captured;

    /// <param name="host">Runs the copying.</param>
    public static void Init(Component host) => _host = host;

    public static void MakeBluredTexture(Action? completed)
    {
        if (!_host.IsAlive())
        {
            completed?.Invoke();
            return;
        }
        _host.Run(Making());

        IEnumerator<Wait> Making()
        {
            yield return Wait.EndOfFrame;
            _captured?.Dispose();
            _captured = PixelBlur.Take(Share, Radius);
            completed?.Invoke();
        }
    }

    /// <summary>Null as long as there is no copy.</summary>
    public static Picture? GetBluredSprite() => _captured;
}
