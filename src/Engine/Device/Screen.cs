namespace Twinsight.Engine;

/// <summary>What the program draws on: the window's inside, or a picture in memory.</summary>
public sealed class Screen
{
    internal Screen(Vector2 size, float density) => (Size, Density) = (size, density);

    /// <summary>Raised after the size, the density or the safe area has changed.</summary>
    public event Action? Changed;

    /// <summary>In pixels.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Pixels for each unit of the desktop's own measure.</summary>
    public float Density { get; private set; }

    /// <summary>In units of the interface, the size below which letters can't be read on this screen.</summary>
    public float LeastFontSize { get; internal set; }

    /// <summary>The part that nothing covers, in pixels from the lower left. A desktop window is safe all over.</summary>
    public Box SafeArea => new(new Vector2(Insets.X, Insets.W), Size - new Vector2(Insets.X + Insets.Z, Insets.Y + Insets.W));

    /// <summary>Pixels that are covered at the left, top, right and bottom; set by tests to try a phone's edges.</summary>
    public Vector4 Insets { get; private set; }

    public void Resize(Vector2 size, float density)
    {
        size = Vector2.Max(size, Vector2.One);
        if (size == Size && density == Density) return;
        (Size, Density) = (size, density);
        Tell();
    }

    public void SetInsets(Vector4 insets)
    {
        Insets = insets;
        Tell();
    }

    private void Tell()
    {
        App.Current.Redraw();
        Changed?.Invoke();
    }
}
