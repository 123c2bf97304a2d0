namespace Twinsight.Game;

/// <summary>Converts the positions in a level's layout to positions in the world.</summary>
public sealed record GeneratorSettings
{
    /// <summary>How many layout units make one world unit.</summary>
    public const int PixelsPerUnit = 100;

    // The x position of the centre of the layout in the world.
    private const float XOffset = -20;

    /// <summary>The size of the layout.</summary>
    public Vector2 Size { get; init; } = new(1600, 900);

    /// <summary>The z position of the background. Layers with lower values are drawn on top.</summary>
    public float ZBackground { get; init; }

    public float ZMiddle { get; init; } = -0.1f;

    public float ZTop { get; init; } = -0.2f;

    /// <summary>The z position of marks and hints.</summary>
    public float ZMarks { get; init; } = -0.5f;

    /// <summary>Converts a position in the layout to a position in the world.</summary>
    public Vector2 PsdCoordinatesToWorld(float x, float y) =>
        new((x - Size.X / 2) / PixelsPerUnit + XOffset, (Size.Y / 2 - Math.Abs(y)) / PixelsPerUnit);

    /// <summary>Creates the sprite for one piece of a layout, on the layer that decides which cameras show it.</summary>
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
