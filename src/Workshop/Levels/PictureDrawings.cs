using System.Collections.Concurrent;

namespace Twinsight.Workshop.Levels;

/// <summary>The drawings that were read for a picture, in the colours that it has at its hour.</summary>
/// <remarks>To read them takes as long as to paint a small picture, so several of its levels can share them.</remarks>
public sealed class PictureDrawings : IDisposable
{
    /// <summary>Ready to be painted, by file, colours, haze and how much they shine.</summary>
    internal ConcurrentDictionary<(string, string?, float, float), Lazy<Drawing>> Ready { get; } = new();

    internal ConcurrentDictionary<string, string> Texts { get; } = new();

    internal ConcurrentDictionary<string, SKRect> Boxes { get; } = new();

    public void Dispose()
    {
        foreach (var drawing in Ready.Values)
            if (drawing.IsValueCreated) drawing.Value.Dispose();
        Ready.Clear();
    }
}
