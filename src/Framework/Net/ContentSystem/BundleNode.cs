namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>A node of a picture-pieces picture, as the file "template.json" of its bundle says it; one unit is one pixel.</summary>
public sealed class BundleNode
{
    public string name = "";

    /// <summary>Its place within its parent, upwards and to the right.</summary>
    public float x, y;

    /// <summary>The higher, the further in front.</summary>
    public int order;

    /// <summary>The name of the drawing that it shows, if any.</summary>
    public string? picture;

    /// <summary>Which picture this is; only the top node says it.</summary>
    public BundleInfo? level;

    /// <summary>Which piece belongs here; only places for pieces say it.</summary>
    public BundlePiece? piece;

    /// <summary>How it comes alive when the picture is finished, if it does.</summary>
    public BundleEffect? effect;

    public List<BundleNode> children = [];
}

/// <summary>Which picture a bundle holds; together this names a player's record of it.</summary>
public sealed class BundleInfo
{
    public int number;

    /// <summary>A year.</summary>
    public int date;

    public string artist = "";

    public string name = "";
}

/// <summary>Which piece belongs into a place; both together name it in a player's record, so they stay as they are for ever.</summary>
public sealed class BundlePiece
{
    public int number;

    public string idByTime = "";
}

/// <summary>How a thing comes alive when its picture is finished.</summary>
public sealed class BundleEffect
{
    /// <summary>It is there from the start, instead of coming with the win.</summary>
    public bool atStart;

    /// <summary>It goes, because something else comes in its place; nothing else happens to it.</summary>
    public bool gone;

    /// <summary>It fades in, or grows to its size.</summary>
    public bool fade, scale;

    public float showSeconds = 3;

    /// <summary>It flickers like a flame once it has faded in.</summary>
    public bool flicker;

    /// <summary>Where it moves, seen from its place, there and back or once.</summary>
    public float moveX, moveY;

    /// <summary>By how many degrees it turns against the clock.</summary>
    public float turn;

    public float delay;

    public float seconds = 6;

    public bool loop = true;

    /// <summary>The drawings that it shows one after the other.</summary>
    public List<string> frames = [];

    public float secondsPerFrame = 0.1f;

    /// <summary>Each of them fades into the next.</summary>
    public bool smooth;
}
