namespace Twinsight.Game;

/// <summary>Where a level's pieces lie in the world.</summary>
public sealed record GeneratorSettings
{
    /// <summary>How many units of a layout's canvas make one of the world.</summary>
    public const int PixelsPerUnit = 100;

    // Where the middle of the canvas lies in the world.
    private const float XOffset = -20;

    /// <summary>The canvas on which a layout places its pieces.</summary>
    public Vector2 Size { get; init; } = new(1600, 900);

    /// <summary>What has the lower number is drawn over the others.</summary>
    public float ZBackground { get; init; }

    public float ZMiddle { get; init; } = -0.1f;

    public float ZTop { get; init; } = -0.2f;

    /// <summary>Of marks and hints.</summary>
    public float ZOther { get; init; } = -0.5f;

    /// <summary>Turns a place on the canvas into one in the world.</summary>
    public Vector2 PsdCoordinatesToWorld(float x, float y) =>
        new((x - Size.X / 2) / PixelsPerUnit + XOffset, (Size.Y / 2 - Math.Abs(y)) / PixelsPerUnit);

    /// <summary>Puts a piece of a layout into the world, where only the cameras see it that should.</summary>
    public Sprite CreateSprite(Slot slot, Texture? picture, Node parent)
    {
        var node = new Node(slot.name, parent)
        {
            Layer = Layers.GetLayer(slot.layer),
            Position = PsdCoordinatesToWorld(slot.x, slot.y),
            Z = slot.layer switch { Layers.BG => ZBackground, Layers.Top => ZTop, _ => ZMiddle },
        };
        return node.Add(new Sprite(picture));
    }
}
