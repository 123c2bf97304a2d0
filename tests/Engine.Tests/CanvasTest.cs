namespace Twinsight.Engine.Tests;

/// <summary>A base class for tests with a running game and an empty canvas, whose units are screen pixels.</summary>
public abstract class CanvasTest : IDisposable
{
    protected CanvasTest() => Canvas.Add(new Canvas());

    protected Headless Game { get; } = new(new Vector2(1024, 768));

    protected Node Canvas { get; } = new("Canvas");

    public void Dispose()
    {
        Game.Dispose();
        GC.SuppressFinalize(this);
    }
}
