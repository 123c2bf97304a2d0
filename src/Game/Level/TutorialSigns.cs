namespace Twinsight.Game;

/// <summary>Creates the tutorial's signs over picture A: a hand that taps, and a mouse or two fingers that zoom.</summary>
/// <remarks>Sizes are in units of the interface, not of the picture.</remarks>
public static class TutorialSigns
{
    private const float DiscSize = 168, DiscPlace = 192, FullFrame = 172, SmallFrame = 84, GrowSeconds = 1.2f, EdgeOfDisc = 12, SmallestDisc = 0.6f;
    private static readonly SKColor Dark = new(0x3B, 0x26, 0x56);

    /// <summary>Shows a hand that taps a place of the picture.</summary>
    public static Node PutHand(GameImagesController images, Vector2 place)
    {
        var sign = images.CreateNodeOver(place);
        var print = images.Prints[0].Node;
        var hand = Drawings.PutHand(sign, print.Width * Measures.Of(0.195f, phone: 0.15f));
        hand.Add(new HandScaler(print));
        hand.Offset = new Vector2(13, -14);
        hand.OffsetTo(new Vector2(6, -6), 0.9).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
        return sign;
    }

    /// <summary>Shows how to zoom in on a place of the picture.</summary>
    /// <param name="byFinger">True for a touch screen, false for a mouse.</param>
    /// <param name="onTouch">Called when the player taps or scrolls on the sign itself.</param>
    public static Node PutZoomSign(GameImagesController images, Vector2 place, bool byFinger, Action onTouch)
    {
        var sign = images.CreateNodeOver(place);
        float scale = Measures.Of(1f, phone: 0.6f);
        // Wait until the animation of the previous find is over.
        sign.Scale = Vector2.Zero;
        sign.ScaleTo(scale, 0.3).Ease(Easing.OutBack).After(0.5);
        new Node("Frame", sign) { Size = SizeOf(FullFrame) }.Add(new Corners(7));
        var growing = new Node("Growing frame", sign) { Size = SizeOf(SmallFrame) };
        growing.Add(new Corners(6));
        growing.SizeTo(SizeOf(FullFrame), GrowSeconds).Ease(Easing.InOutSine).Loop();

        var disc = new Node("Disc", sign) { Size = new Vector2(DiscSize) };
        disc.Add(new Plate { Radius = Plate.Pill, Color = Dark, Edge = new Line(6, SKColors.White) }).Themed(static p => p.Shadows = Elevation.Middle);
        disc.Add(new TouchListener(onTouch));
        disc.Add(new DiscPositioner(images, sign, scale));
        if (byFinger) PutFingers(disc);
        else PutMouse(disc);
        return sign;
    }

    /// <summary>Returns the offset and scale of the disc: below the pictures if there is room, else beside the place to zoom in on.</summary>
    private static (Vector2 Offset, float Size) GetDiscPlacement(GameImagesController images, Node sign, float scale)
    {
        Node print = images.Prints[0].Node, lower = images.Prints[^1].Node;
        float end = print.FromWorld(lower.WorldPoint(lower.Rect.Min)).Y;
        float room = end - EdgeOfDisc - print.FromWorld(images.Node.WorldPoint(images.Node.Rect.Min)).Y;
        float size = Math.Min(1, room / (DiscSize * scale)), radius = DiscSize / 2 * scale * size, edge = radius + EdgeOfDisc;
        var place = sign.LocalPosition;
        if (size >= SmallestDisc)
        {
            // In a resumed level, the hint button may already be there, in the middle.
            float lamp = print.FromWorld(images.Node.WorldPoint(images.Node.Rect.Middle)).X, apart = LevelPictureLayout.HintButtonSize / 2 + edge;
            float x = Math.Clamp(place.X, print.Rect.Left + edge, print.Rect.Right - edge);
            if (Math.Abs(x - lamp) < apart) x = lamp + (x < lamp ? -apart : apart);
            return (new Vector2(x - place.X, end - edge - place.Y) / scale, size);
        }
        return (new Vector2(place.X + (DiscPlace + DiscSize / 2) * scale < print.Rect.Right ? DiscPlace : -DiscPlace, 4), 1);
    }

    /// <summary>Adds a mouse with a turning wheel.</summary>
    private static void PutMouse(Node disc)
    {
        const float step = 14, scale = 0.78f;
        var picture = Drawings.Get("mouse");
        var mouse = new Node("Mouse", disc) { Size = picture.Size * scale };
        mouse.Add(new Image(picture) { CatchesInput = false });
        var wheel = new Node("Wheel", mouse).At(36 * scale, 19 * scale, 28 * scale, 52 * scale);
        wheel.Add(new Mask { Radius = 14 * scale });
        var turning = new Node("Chevrons", wheel).Stretch();
        turning.Add(new Chevrons(step * scale));
        turning.OffsetBy(new Vector2(0, 3 * step * scale), GrowSeconds).Ease(Easing.Linear).Loop();
    }

    private static void PutFingers(Node disc)
    {
        var inside = new Node("Inside", disc).Stretch(6, 6, 6, 6);
        inside.Add(new Mask { Radius = Plate.Pill });
        var picture = Drawings.Get("finger");
        for (int side = -1; side <= 1; side += 2)
        {
            var way = new Vector2(side, side);
            var finger = new Node("Finger",
                inside) { Size = picture.Size * 1.2f, Pivot = new Vector2(0.5f, 1), Rotation = side > 0 ? 135 : -45, Offset = way * 4 };
            finger.Add(new Image(picture) { CatchesInput = false });
            finger.OffsetTo(way * 24, GrowSeconds).Ease(Easing.InOutSine).Loop();
        }
    }

    private static Vector2 SizeOf(float width) => new(width, width / 1.6f);

    private sealed class TouchListener(Action onTouch) : Component, IClickListener, IWheelListener
    {
        public void OnClick(Pointer pointer) => onTouch();

        public bool OnWheel(Pointer pointer, Vector2 notches)
        {
            onTouch();
            return true;
        }
    }

    /// <summary>Keeps the hand in proportion to the picture when the window is resized.</summary>
    private sealed class HandScaler(Node print) : Component
    {
        // While it is being resized, a window can be a single pixel wide.
        private readonly float _width = Math.Max(1, print.Width);

        protected override void OnLateUpdate() => Node.Scale = new Vector2(print.Width / _width);
    }

    /// <summary>Keeps the disc in its place when the window is resized.</summary>
    private sealed class DiscPositioner(GameImagesController images, Node sign, float scale) : Component
    {
        protected override void OnCreate() => OnLateUpdate();

        protected override void OnLateUpdate()
        {
            (Node.Offset, float size) = GetDiscPlacement(images, sign, scale);
            Node.Scale = new Vector2(size);
        }
    }

    /// <summary>The four corners of a frame, with the same line width at any size.</summary>
    private sealed class Corners : Graphic
    {
        private readonly SKPaint _line, _shadow;

        public Corners(float width)
        {
            CatchesInput = false;
            _line = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, Color = SKColors.White };
            _shadow = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = width + 5,
                StrokeCap = SKStrokeCap.Round,
                Color = Tones.DarkInk.WithAlpha(60)
            };
        }

        protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
        {
            float length = size.X * 0.16f, round = size.X * 0.1f;
            using var path = new SKPathBuilder();
            for (int x = -1; x <= 1; x += 2)
                for (int y = -1; y <= 1; y += 2)
                {
                    var corner = new Vector2((x + 1) * size.X / 2, (y + 1) * size.Y / 2);
                    path.MoveTo(corner.X, corner.Y - y * length);
                    path.LineTo(corner.X, corner.Y - y * round);
                    path.QuadTo(corner.X, corner.Y, corner.X - x * round, corner.Y);
                    path.LineTo(corner.X - x * length, corner.Y);
                }
            using var corners = path.Detach();
            canvas.DrawPath(corners, _shadow);
            canvas.DrawPath(corners, _line);
        }

        protected override void OnDestroy()
        {
            _line.Dispose();
            _shadow.Dispose();
        }
    }

    /// <summary>A column of arrow heads, with a few more than fit, so that it can scroll in a loop.</summary>
    private sealed class Chevrons(float step) : Drawing
    {
        protected override float Overhang => 4 * step;

        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            using var line = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = step * 0.39f,
                StrokeCap = SKStrokeCap.Round,
                StrokeJoin = SKStrokeJoin.Round,
                Color = SKColors.White
            };
            using var path = new SKPathBuilder();
            float middle = size.X / 2, wide = step * 0.57f;
            for (float y = step; y < size.Y + 4 * step; y += step)
            {
                path.MoveTo(middle - wide, y + wide);
                path.LineTo(middle, y);
                path.LineTo(middle + wide, y + wide);
            }
            using var heads = path.Detach();
            canvas.DrawPath(heads, line);
        }
    }
}

/// <summary>Keeps a node over a place of a print's picture while the camera moves, and hides it when the place is out of view.</summary>
internal sealed class PictureAnchor(CameraView view, Vector2 place) : Component
{
    protected override void OnCreate() => OnLateUpdate();

    protected override void OnLateUpdate()
    {
        if (view.Camera is not { } camera || Node.Parent is not { } print) return;
        var point = camera.WorldToScreen(place);
        Node.LocalPosition = print.FromScreen(point);
        Node.GetOrAdd<Group>().Alpha = view.Node.Rect.Contains(view.Node.FromScreen(point)) ? 1 : 0;
    }
}
