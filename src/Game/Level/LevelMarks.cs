namespace Twinsight.Game;

/// <summary>Puts marks over both pictures of a level: rings, crosses and hints.</summary>
public sealed class LevelMarks(GeneratorSettings settings)
{
    /// <param name="size">The size of the mark; 1 is the normal size.</param>
    public T Put<T>(Template blueprint, Vector2 place, float size = 1) where T : Component
    {
        var node = blueprint.Create();
        (node.Layer, node.Position, node.Z, node.Scale) = (Layers.SortLayerMarks, place, settings.ZMarks, new Vector2(size));
        return node.Get<T>()!; // every blueprint of a mark adds this component
    }
}
