using System.Collections.Concurrent;

namespace Twinsight.Workshop.Levels;

/// <summary>The loaded drawings of a picture, in the colours of its hour.</summary>
/// <remarks>Loading them takes as long as painting a small picture, so several levels of the same picture can share them.</remarks>
public sealed class PictureDrawings : IDisposable
{
    /// <summary>The drawings that are ready to be painted, by file, colours, haze and glow.</summary>
    internal ConcurrentDictionary<(string, string?, float, float), Lazy<Drawing>> Drawings { get; } = new();

    internal ConcurrentDictionary<string, string> Texts { get; } = new();

    internal ConcurrentDictionary<string, SKRect> Boxes { get; } = new();

    public void Dispose()
    {
        foreach (var drawing in Drawings.Values)
            if (drawing.IsValueCreated) drawing.Value.Dispose();
        Drawings.Clear();
    }
}
