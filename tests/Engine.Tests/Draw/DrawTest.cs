namespace Twinsight.Engine.Tests.Draw;

/// <summary>A base class for tests that check single pixels on a screen of 100 × 100, with one canvas unit per pixel.</summary>
public abstract class DrawTest : IDisposable
{
    private readonly Headless _game = new(new Vector2(100));

    protected DrawTest()
    {
        Screen = new Node("Canvas");
        Screen.Add(new Canvas { ReferenceSize = new(100, 100) });
    }

    protected Node Screen { get; }

    protected App App => _game.App;

    public void Dispose() => _game.Dispose();

    protected void Step(int frames = 1) => _game.Step(frames);

    protected SKBitmap Picture() => _game.TakePicture();

    /// <summary>Adds a graphic to the canvas, placed by its upper left corner.</summary>
    protected T Put<T>(T graphic, float left = 0, float top = 0, float width = 100, float height = 100) where T : Graphic =>
        new Node("Graphic", Screen).At(left, top, width, height).Add(graphic);

    /// <summary>Creates a texture from a function that returns the colour of each pixel.</summary>
    protected static Texture Paint(int width, int height, Func<int, int, SKColor> color)
    {
        using var bitmap = new SKBitmap(width, height);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) bitmap.SetPixel(x, y, color(x, y));
        return new Texture(SKImage.FromBitmap(bitmap));
    }

    /// <summary>Returns the smallest rectangle around all pixels that are not black.</summary>
    protected static SKRectI Ink(SKBitmap picture)
    {
        var ink = SKRectI.Empty;
        for (int y = 0; y < picture.Height; y++)
        {
            for (int x = 0; x < picture.Width; x++)
            {
                if (picture.GetPixel(x, y) == SKColors.Black) continue;
                var dot = SKRectI.Create(x, y, 1, 1);
                ink = ink.IsEmpty ? dot : SKRectI.Union(ink, dot);
            }
        }
        return ink;
    }
}
