using Twinsight.Game.Pictavo;

namespace Twinsight.Gallery;

/// <summary>The first puzzle of picture pieces, as it comes with the program.</summary>
internal static class DemoPuzzle
{
    /// <summary>Creates the puzzle's nodes, with all their animations and effects.</summary>
    public static Node Build() => LevelBundle.Read(DemoPictures.PathOf("paintpairs/0/1/level.bundle")).Create();
}
