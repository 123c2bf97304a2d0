namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>The layout of a level, as stored in the file "level.json" of its archive.</summary>
public sealed class PsdLevel
{
    public Skins skins = new();

    /// <summary>The resolution of the images in pixels per canvas unit. Above 1, they stay sharp when the player zooms in.</summary>
    public float scale = 1;

    /// <summary>The section of the picture that menus show; null in older levels.</summary>
    public Square? menu;

    /// <summary>Returns the section for menus as a fraction of the whole picture, from (0, 0) at the top left to (1, 1). Null if the level has none.</summary>
    public SKRect? FindSquare()
    {
        if (menu == null || skins.slots.Find(static slot => slot.layer == Layers.BG) is not { width: > 0, height: > 0 } whole) return null;
        float left = whole.x - whole.width / 2f, top = Math.Abs(whole.y) - whole.height / 2f;
        return SKRect.Create((menu.x - left) / whole.width, (menu.y - top) / whole.height, menu.size / whole.width, menu.size / whole.height);
    }
}

/// <summary>A square section of the canvas.</summary>
public sealed class Square
{
    public float x;

    public float y;

    public float size;
}

/// <summary>The images that make up a level's two pictures.</summary>
public sealed class Skins
{
    public List<Slot> slots = [];
}

/// <summary>One image of a level: its position on the canvas of 1600 x 900 units, and the layer that decides which of the two pictures shows it.</summary>
public sealed class Slot
{
    /// <summary>The name of the image, which is also its file name.</summary>
    public string name = "";

    /// <summary>The layer; one of the constants in <see cref="Layers"/>.</summary>
    public string layer = "";

    /// <summary>The horizontal centre of the image, measured from the left.</summary>
    public float x;

    /// <summary>The vertical centre of the image, measured from the top. The sign is ignored.</summary>
    public float y;

    public int width;

    public int height;
}

/// <summary>The layers in a level's layout, and the scene's layers that the images are drawn on.</summary>
public static class Layers
{
    /// <summary>The scene's layers that are only visible in picture A or in picture B.</summary>
    public const string SortLayerA = "ObjectsA", SortLayerB = "ObjectsB";

    /// <summary>The scene's layer for marks that the game draws over both pictures. Leave it out to show only the picture.</summary>
    public const string SortLayerMarks = "Marks";

    /// <summary>The background image, shown in both pictures.</summary>
    public const string BG = "standart";

    public const string AMiddle = "LayerAMiddle";

    public const string BMiddle = "LayerBMiddle";

    /// <summary>The front layer, shown in both pictures.</summary>
    public const string Top = "LayerTop";

    /// <summary>All layers of the layout, from back to front.</summary>
    public static IReadOnlyList<string> GetAllLayers { get; } = [BG, AMiddle, BMiddle, Top];

    /// <summary>Returns the scene's layer for a layer of the layout. Layers shown in both pictures use the same one.</summary>
    public static string GetLayer(string layer) => layer switch
    {
        BG or Top => "BG",
        AMiddle => SortLayerA,
        _ => SortLayerB,
    };
}
