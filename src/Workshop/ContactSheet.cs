namespace Twinsight.Workshop;

/// <summary>A picture on a <see cref="ContactSheet"/>, with its name.</summary>
/// <param name="Paint">Paints the picture. Called only when the picture is needed, so that a large sheet uses little memory.</param>
public sealed record LabelledPicture(string Name, Func<SKBitmap> Paint);

/// <summary>Draws many pictures on one sheet, each as a framed print with its name below.</summary>
/// <param name="width">The width of a print in pixels. Frames, gaps and texts scale with it.</param>
public sealed class ContactSheet(int width, int height)
{
    // The width of a print for which the other sizes are given.
    private const float ReferenceWidth = 520;

    private readonly float _mount = 16 * width / ReferenceWidth, _frame = 7 * width / ReferenceWidth, _gap = 46 * width / ReferenceWidth;

    /// <summary>Opens the font for the pictures' names.</summary>
    public static SKTypeface OpenFace() =>
        SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-Regular.ttf")) ?? SKTypeface.Default;

    public SKBitmap Paint(IReadOnlyList<LabelledPicture[]> rows)
    {
        float border = 90 * width / ReferenceWidth, caption = 40 * width / ReferenceWidth;
        float cellWidth = width + 2 * (_mount + _frame) + _gap, cellHeight = height + 2 * (_mount + _frame) + _gap + caption;
        var wall = new SKBitmap((int)(rows.Max(row => row.Length) * cellWidth - _gap + 2 * border), (int)(rows.Count * cellHeight - _gap + 2 * border));
        using var canvas = new SKCanvas(wall);
        PaintBackground(canvas, wall.Width, wall.Height);

        using var face = OpenFace();
        using var font = new SKFont(face, 21 * width / ReferenceWidth);
        using var ink = new SKPaint { Color = new SKColor(0xf3, 0xe4, 0xcb, 0xd0), IsAntialias = true };
        for (int row = 0; row < rows.Count; row++)
        {
            float left = (wall.Width + _gap - rows[row].Length * cellWidth) / 2;
            for (int i = 0; i < rows[row].Length; i++)
            {
                var print = rows[row][i];
                using var picture = print.Paint();
                var place = SKRect.Create(left + _frame + _mount + i * cellWidth, border + _frame + _mount + row * cellHeight, width, height);
                DrawFramed(canvas, picture, place);
                canvas.DrawText(print.Name, place.MidX, place.Bottom + _mount + _frame + caption * 0.9f, SKTextAlign.Center, font, ink);
            }
        }
        return wall;
    }

    private static void PaintBackground(SKCanvas canvas, int width, int height)
    {
        var lamp = new SKPoint(width * 0.35f, height * 0.2f);
        using var shader = SKShader.CreateRadialGradient(lamp, Math.Max(width, height), [new SKColor(0x4f, 0x6f, 0x72), new SKColor(0x24, 0x33, 0x4a)],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(0, 0, width, height, paint);
    }

    private void DrawFramed(SKCanvas canvas, SKBitmap picture, SKRect place)
    {
        var mount = place;
        mount.Inflate(_mount, _mount);
        var frame = mount;
        frame.Inflate(_frame, _frame);
        using var shadow = SKImageFilter.CreateDropShadow(_mount * 0.5f, _mount * 0.9f, _mount * 0.75f, _mount * 0.75f, new SKColor(0x10, 0x12, 0x28, 0xa0));
        using var wood = new SKPaint { Color = new SKColor(0xc9, 0x95, 0x62), ImageFilter = shadow, IsAntialias = true };
        using var paper = new SKPaint { Color = new SKColor(0xff, 0xfa, 0xf0), IsAntialias = true };
        canvas.DrawRoundRect(frame, _frame * 0.4f, _frame * 0.4f, wood);
        canvas.DrawRect(mount, paper);
        using var image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
