namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>A node of a picture in pieces, as stored in the file "template.json" of its bundle. All lengths are in pixels.</summary>
public sealed class BundleNode
{
    public string name = "";

    /// <summary>The position relative to the parent, to the right and upwards.</summary>
    public float x, y;

    /// <summary>The drawing order: nodes with higher numbers are drawn in front.</summary>
    public int order;

    /// <summary>The file name of the image that the node shows; null for none.</summary>
    public string? picture;

    /// <summary>Identifies the picture; only set on the root node.</summary>
    public BundleInfo? level;

    /// <summary>Identifies the piece that belongs here; only set on places for pieces.</summary>
    public BundlePiece? piece;

    /// <summary>The node's animation after the picture is finished; null for none.</summary>
    public BundleEffect? effect;

    public List<BundleNode> children = [];
}

/// <summary>Identifies the picture in a bundle. Together, these values are the key of the player's saved progress.</summary>
public sealed class BundleInfo
{
    public int number;

    /// <summary>The year of the picture.</summary>
    public int date;

    public string artist = "";

    public string name = "";
}

/// <summary>Identifies the piece that belongs in a place. Both values form the piece's key in saved progress and must never change.</summary>
public sealed class BundlePiece
{
    public int number;

    public string idByTime = "";
}

/// <summary>The animation of a node after its picture is finished.</summary>
public sealed class BundleEffect
{
    /// <summary>Whether the node is visible from the start; otherwise it appears when the picture is finished.</summary>
    public bool atStart;

    /// <summary>Whether the node disappears because another one replaces it. All other settings are ignored then.</summary>
    public bool gone;

    /// <summary>Whether the node fades in, and whether it grows to its full size.</summary>
    public bool fade, scale;

    public float showSeconds = 3;

    /// <summary>Whether the node flickers like a flame after it has faded in.</summary>
    public bool flicker;

    /// <summary>How far the node moves from its position; back and forth if <see cref="loop"/> is set, otherwise once.</summary>
    public float moveX, moveY;

    /// <summary>The angle in degrees by which the node turns, counterclockwise.</summary>
    public float turn;

    public float delay;

    public float seconds = 6;

    public bool loop = true;

    /// <summary>The file names of the images that are shown one after the other.</summary>
    public List<string> frames = [];

    public float secondsPerFrame = 0.1f;

    /// <summary>Whether each image fades into the next one.</summary>
    public bool smooth;
}
