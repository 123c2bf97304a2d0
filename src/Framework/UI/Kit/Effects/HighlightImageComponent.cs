namespace Twinsight.Framework.UI.Kit;

/// <summary>Darkens the screen except for two round holes, which show where to look.</summary>
public sealed class HighlightImageComponent : Component
{
    private Vector2[] _holes = [new(0.5f), new(0.25f)];
    private float _holeSize = 0.25f;
    private Picture? _texture;
    private Spotlight? _spotlight;

    /// <summary>What covers the screen, darkened; null for plain darkness.</summary>
    public Picture? Texture
    {
        get => _texture;
        set
        {
            _texture = value;
            Apply();
        }
    }

    /// <summary>Moves the holes.</summary>
    /// <param name="holePosition0">From (0, 0), the lower left of the node, to (1, 1).</param>
    /// <param name="holeRelativeToWidthSize">How wide a hole is, in parts of the node's width; 0 for no holes.</param>
    public void SetParams(Vector2 holePosition0, Vector2 holePosition1, float holeRelativeToWidthSize)
    {
        (_holes, _holeSize) = ([holePosition0, holePosition1], holeRelativeToWidthSize);
        Apply();
    }

    protected override void OnCreate()
    {
        _spotlight = Node.Need<Spotlight>().In(Tone.Scrim);
        Apply();
    }

    private void Apply()
    {
        if (_spotlight != null) (_spotlight.Picture, _spotlight.Holes, _spotlight.HoleSize) = (_texture, _holes, _holeSize);
    }
}
