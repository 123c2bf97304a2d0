namespace Twinsight.Framework.UI.Look;

/// <summary>The painted pictures for the landscape, in the light of one theme.</summary>
internal sealed class LandscapeParts(bool isNight) : IDisposable
{
    // The parts of most screens, which are decoded in advance.
    private static readonly string[] Usual = ["far", "left-searching", "right", "left-reading", "right-reading"];

    private readonly Dictionary<string, SKImage?> _parts = [];
    private bool _isDisposed;

    public bool IsNight => isNight;

    /// <summary>Returns a part such as "far"; null if it doesn't exist.</summary>
    public SKImage? Get(string name) =>
        _parts.TryGetValue(name, out var known) ? known : _parts[name] = FileOf(name) is { } file ? SKImage.FromEncodedData(file) : null;

    /// <summary>Decodes the usual parts on background threads. Decoding is slow and would delay each screen with different animals.</summary>
    public void Unpack()
    {
        var app = App.Current;
        foreach (string name in Usual)
        {
            if (FileOf(name) is not { } file) continue;
            app.Workers.Run(() =>
            {
                // An image that decodes itself would also keep its pixels in the cache of the drawing library.
                var unpacked = Texture.Decode(file).Image;
                app.MainThread.Post(() => Take(name, unpacked));
            });
        }
    }

    public void Dispose()
    {
        _isDisposed = true;
        foreach (var part in _parts.Values) part?.Dispose();
        _parts.Clear();
    }

    private void Take(string name, SKImage unpacked)
    {
        if (_isDisposed)
        {
            unpacked.Dispose();
            return;
        }
        _parts.GetValueOrDefault(name)?.Dispose();
        _parts[name] = unpacked;
    }

    private byte[]? FileOf(string name) => App.Current.Resources.Load<byte[]>($"ground/{name}-{(isNight ? "night" : "day")}.webp");
}
