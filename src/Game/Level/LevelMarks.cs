namespace Twinsight.Game;

/// <summary>Puts marks over both pictures of a level: rings, crosses and hints.</summary>
public sealed class LevelMarks(GeneratorSettings settings)
{
    /// <param name="size">How much larger than usual it is.</param>
    public T Put<T>(Template blueprint, Vector2 place, float size = 1) where T : Component
    {
        var node = blueprint.Create();
        (node.Layer, node.Position, node.Z, node.Scale) = (Layers.SortLayerMarks, place, settings.ZOther, new Vector2(size));
        return node.Get<T>()!; // what each blueprint is there for
    }
}
