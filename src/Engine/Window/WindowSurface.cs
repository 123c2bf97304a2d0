namespace Twinsight.Engine;

/// <summary>What a window's pictures are drawn on and shown from.</summary>
internal abstract class WindowSurface : IDisposable
{
    /// <summary>Something to draw the whole window on; null when the system took it away and a new one is needed.</summary>
    public abstract SKCanvas? Begin(int width, int height);

    /// <summary>Shows what was drawn; false when that failed.</summary>
    public abstract bool Present();

    public abstract void Dispose();
}
