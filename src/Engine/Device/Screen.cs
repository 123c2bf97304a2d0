namespace Twinsight.Engine;

/// <summary>The surface that the program draws on: the inside of the window, or a picture in memory.</summary>
public sealed class Screen
{
    internal Screen(Vector2 size, float density) => (Size, Density) = (size, density);

    /// <summary>Raised after the size, the density or the safe area has changed.</summary>
    public event Action? Changed;

    /// <summary>The size in pixels.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Pixels for each unit of the desktop, such as 2 on a high-resolution screen.</summary>
    public float Density { get; private set; }

    /// <summary>The smallest font size that can be read on this screen, in units of the interface.</summary>
    public float MinFontSize { get; internal set; }

    /// <summary>The part that no system element covers, in pixels from the lower left. For a desktop window this is all of it.</summary>
    public Box SafeArea => new(new Vector2(Insets.X, Insets.W), Size - new Vector2(Insets.X + Insets.Z, Insets.Y + Insets.W));

    /// <summary>The covered pixels at the left, top, right and bottom. Tests set it to simulate a phone.</summary>
    public Vector4 Insets { get; private set; }

    public void Resize(Vector2 size, float density)
    {
        size = Vector2.Max(size, Vector2.One);
        if (size == Size && density == Density) return;
        (Size, Density) = (size, density);
        NotifyChanged();
    }

    public void SetInsets(Vector4 insets)
    {
        Insets = insets;
        NotifyChanged();
    }

    private void NotifyChanged()
    {
        App.Current.Redraw();
        Changed?.Invoke();
    }
}
