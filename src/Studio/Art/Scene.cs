namespace Twinsight.Studio.Art;

/// <summary>A picture at one hour: its light, and everything that stands in it, from back to front.</summary>
/// <param name="Palette">The hour's named colours.</param>
public sealed record Scene(
    string Name, SceneLight Light, IReadOnlyDictionary<string, string> Palette,
    IReadOnlyList<Put> Puts, IReadOnlyList<Difference> Differences)
{
    public static Scene Read(LevelSource level) => new SceneReader(level).Read();
}
