using Twinsight.Game.Pictavo;

namespace Twinsight.Gallery;

/// <summary>The first picture that players put together from its pieces, as it came with the program.</summary>
internal static class DemoPuzzle
{
    /// <summary>Builds it with everything that can happen in it.</summary>
    public static Node Build() => LevelBundle.Read(DemoPictures.PathOf("paintpairs/0/1/level.bundle")).Create();
}
