namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>A level's layout, as the file "level.json" of its archive says it.</summary>
public sealed class PsdLevel
{
    public Skins skins = new();

    /// <summary>How many pixels the pictures have for each unit of the canvas, so that they stay sharp when a player looks closer.</summary>
    public float scale = 1;

    /// <summary>The part that stands for the level in menus; null in older levels, which don't say.</summary>
    public Square? menu;

    /// <summary>The same in parts of the whole picture, from (0, 0) to (1, 1) and y downwards.</summary>
    public SKRect? FindSquare()
    {
        if (menu == null || skins.slots.Find(static slot => slot.layer == Layers.BG) is not { width: > 0, height: > 0 } whole) return null;
        float left = whole.x - whole.width / 2f, top = Math.Abs(whole.y) - whole.height / 2f;
        return SKRect.Create((menu.x - left) / whole.width, (menu.y - top) / whole.height, menu.size / whole.width, menu.size / whole.height);
    }
}

/// <summary>A square part of the canvas.</summary>
public sealed class Square
{
    public float x;

    public float y;

    public float size;
}

/// <summary>Holds the pieces that a level's two pictures are put together from.</summary>
public sealed class Skins
{
    public List<Slot> slots = [];
}

/// <summary>One piece of a level: where it lies on the canvas of 1600 x 900, and which of the two pictures shows it.</summary>
public sealed class Slot
{
    /// <summary>Also the name of its image file.</summary>
    public string name = "";

    /// <summary>One of <see cref="Layers"/>.</summary>
    public string layer = "";

    /// <summary>The piece's middle, from the left.</summary>
    public float x;

    /// <summary>The piece's middle, from the top; its sign counts for nothing.</summary>
    public float y;

    public int width;

    public int height;
}

/// <summary>The layers of a level's layout, and those of the world on which their pieces are drawn.</summary>
public static class Layers
{
    /// <summary>The world's layers that only picture A's camera sees, and only picture B's.</summary>
    public const string SortLayerA = "ObjectsA", SortLayerB = "ObjectsB";

    /// <summary>The world's layer of what the game draws over both pictures. Whoever shows a finished picture leaves it out.</summary>
    public const string SortLayerMarks = "Marks";

    /// <summary>The picture that both sides share.</summary>
    public const string BG = "standart";

    public const string AMiddle = "LayerAMiddle";

    public const string BMiddle = "LayerBMiddle";

    /// <summary>What lies over both pictures.</summary>
    public const string Top = "LayerTop";

    /// <summary>From back to front.</summary>
    public static IReadOnlyList<string> GetAllLayers { get; } = [BG, AMiddle, BMiddle, Top];

    /// <summary>The world's layer for one of the layout; what both pictures show shares one.</summary>
    public static string GetLayer(string layer) => layer switch
    {
        BG or Top => "BG",
        AMiddle => SortLayerA,
        _ => SortLayerB,
    };
}
