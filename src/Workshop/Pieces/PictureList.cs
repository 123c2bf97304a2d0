using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Pieces;

/// <summary>Finds the pictures of the picture-pieces game.</summary>
public static class PictureList
{
    /// <summary>Returns all pictures in a folder, sorted by the numbers in their scenes, which is the order in the game.</summary>
    public static List<LevelSource> Read(string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var pictures = LevelSource.All(folder).Select(source => (Scene.ReadWithGuests(source).Number, Source: source)).OrderBy(p => p.Number).ToList();
        for (int i = 0; i < pictures.Count; i++)
            if (pictures[i].Number != i + 1) throw new InvalidDataException(
                $"the picture '{pictures[i].Source.Name}' has the number {pictures[i].Number} instead of {i + 1}: use each number once, beginning with 1");
        return [.. pictures.Select(p => p.Source)];
    }
}
