namespace Twinsight.Engine;

/// <summary>Makes its node as large as its content: a text, a picture, a row or a column.</summary>
public sealed class Fitter : LayoutPart
{
    private Fit _width, _height;

    public Fit Width { get => _width; set => Set(ref _width, value); }

    public Fit Height { get => _height; set => Set(ref _height, value); }

    internal override void SetSize(int axis)
    {
        if (SizeFor(axis) is not { } size) return;
        if (axis == 0) Node.Width = size;
        else Node.Height = size;
    }

    /// <summary>The size in one direction, if this decides it.</summary>
    internal float? SizeFor(int axis)
    {
        var fit = axis == 0 ? _width : _height;
        if (fit == Fit.None) return null;
        var wish = Wish.Of(Node, axis);
        if (wish.Silent) return null;
        return fit == Fit.Minimum ? wish.Min : wish.Preferred;
    }
}
