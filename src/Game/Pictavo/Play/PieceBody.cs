namespace Twinsight.Game.Pictavo;

/// <summary>The visible part of a piece: its picture, and a shadow that shows how high the piece is held.</summary>
internal sealed class PieceBody
{
    private const float DeckHeight = 10, HeldHeight = 34, DeckShade = 0.25f, HeldShade = 0.34f, Glow = 0.35f;
    private const int Sparks = 14;

    private readonly Sprite _picture, _shadow;
    private Material? _light;

    private PieceBody(Sprite picture, Sprite shadow) => (_picture, _shadow) = (picture, shadow);

    public static PieceBody Put(Node piece, Picture picture)
    {
        var shadow = new Node("Shadow", piece) { Offset = new Vector2(0, -DeckHeight) }.Add(new Sprite { Color = Shade(DeckShade) });
        return new PieceBody(new Node("Picture", piece).Add(new Sprite(picture)), shadow);
    }

    /// <summary>Creates the shadow when the piece enters the deck. Creating the shadows of all pieces at once would take 20 ms.</summary>
    public void CastShadow() => _shadow.Picture = _picture.Picture is { } picture ? SoftShadow.Of(picture) : null;

    public void Lift(double seconds) => MoveShadow(HeldHeight, HeldShade, seconds);

    public void Lower(double seconds) => MoveShadow(DeckHeight, DeckShade, seconds);

    /// <summary>Lowers the piece into its place with a short gleam.</summary>
    public void Settle(double down, double gleam, Action then)
    {
        MoveShadow(0, 0, down);
        PutSparks();
        var light = _light = _picture.Material = new Material();
        new Sequence(_picture)
            .Append(Tween.Value(0, Glow, down, glow => light.Glow = glow))
            .Append(Tween.Value(Glow, 0, gleam, glow => light.Glow = glow))
            .OnEnd(then);
    }

    public void FadeOut(double seconds, Action then) => _picture.AlphaTo(0, seconds).OnEnd(() =>
    {
        _picture.Material = null;
        _light?.Dispose();
        then();
    });

    /// <summary>Emits sparks from the outline and the inside of the piece.</summary>
    private void PutSparks()
    {
        if (_picture.Picture is not { } picture) return;
        var size = _picture.Node.Size;
        float length = Math.Clamp(Math.Min(size.X, size.Y) * 0.2f, 18, 56);
        new Node("Sparks", _picture.Node).Add(new Particles(new ParticleEffect
        {
            MaxCount = Sparks,
            Burst = Sparks,
            Seconds = 0,
            Area = size,
            Outline = picture,
            Life = new RandomRange(0.35f, 0.7f),
            Speed = new RandomRange(2 * length, 8 * length),
            Drag = 3,
            Shapes = [(ParticleShape.Spark, length), (ParticleShape.Spark, length * 0.6f)],
            ScaleAtEnd = 0.3f,
            Colors = [SKColors.White, Tones.HoneyLight],
        }));
    }

    private static SKColor Shade(float alpha) => SKColors.White.WithAlpha((byte)(alpha * 255));

    private void MoveShadow(float height, float shade, double seconds)
    {
        _shadow.Node.StopTweens();
        _shadow.Node.OffsetTo(new Vector2(0, -height), seconds);
        _shadow.AlphaTo(shade, seconds);
    }
}

/// <summary>Creates the blurred shadow of a picture once and at a low resolution, because blurring it in every frame would take too long.</summary>
internal static class SoftShadow
{
    private const float Scale = 0.25f, Blur = 2.5f;
    private const int Edge = 8;

    public static Texture Of(Picture picture)
    {
        var size = picture.Size * Scale;
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(size.X) + 2 * Edge, (int)MathF.Ceiling(size.Y) + 2 * Edge));
        using var blur = SKImageFilter.CreateBlur(Blur, Blur);
        using var dark = SKColorFilter.CreateBlendMode(new SKColor(0x2A, 0x12, 0x34), SKBlendMode.SrcIn);
        using var paint = new SKPaint { ImageFilter = blur, ColorFilter = dark };
        float left = (surface.Canvas.DeviceClipBounds.Width - size.X) / 2, top = (surface.Canvas.DeviceClipBounds.Height - size.Y) / 2;
        picture.Draw(surface.Canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), SKRect.Create(left, top, size.X, size.Y), paint);
        return new Texture(surface.Snapshot()) { PixelsPerUnit = Scale * picture.PixelsPerUnit };
    }
}
