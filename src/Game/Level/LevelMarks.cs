namespace Twinsight.Game;

/// <summary>Puts marks over both pictures of a level: rings, crosses and hints.</summary>
public sealed class LevelMarks(GeneratorSettings settings)
{
    public T Put<T>(Template blueprint, Vector2 place) where T : Component
    {
        var node = blueprint.Create();
        (node.Layer, node.Position, node.Z) = (Layers.SortLayerMarks, place, settings.ZOther);
        return node.Get<T>()!; // what each blueprint is there for
    }
}
