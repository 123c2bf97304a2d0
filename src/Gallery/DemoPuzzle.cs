using Twinsight.Game.Pictavo;

namespace Twinsight.Gallery;

/// <summary>The first picture that players put together from its pieces, as it came with the program.</summary>
internal static class DemoPuzzle
{
    /// <summary>Builds it with everything that can happen in it.</summary>
    public static Node Build()
    {
        string file = DemoPictures.PathOf("paintpairs/0/1/level.bundle");
        var template = LevelBundle.Read(file) ?? throw new InvalidOperationException($"There is no picture in '{file}'.");
        return template.Create();
    }
}
