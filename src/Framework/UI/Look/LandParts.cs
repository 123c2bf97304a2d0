namespace Twinsight.Framework.UI.Look;

/// <summary>The paintings of which landscapes are put together, in the light of one theme.</summary>
internal sealed class LandParts(bool isNight) : IDisposable
{
    // Somebody is on most pages.
    private static readonly string[] Usual = ["far", "left-searching", "right", "left-reading", "right-reading"];

    private readonly Dictionary<string, SKImage?> _parts = [];
    private bool _isGone;

    public bool IsNight => isNight;

    /// <summary>A part such as "far"; null when there is none.</summary>
    public SKImage? Get(string name) =>
        _parts.TryGetValue(name, out var known) ? known : _parts[name] = FileOf(name) is { } file ? SKImage.FromEncodedData(file) : null;

    /// <summary>Unpacks them beside the game. That takes ten times as long as all the rest, and each page with other watchers would wait for it.</summary>
    public void Unpack()
    {
        var app = App.Current;
        foreach (string name in Usual)
        {
            if (FileOf(name) is not { } file) continue;
            app.Workers.Run(() =>
            {
                // An image that unpacks itself would leave its pixels in the drawing library's own cache as well.
                var unpacked = Texture.Decode(file).Image;
                app.MainThread.Post(() => Take(name, unpacked));
            });
        }
    }

    public void Dispose()
    {
        _isGone = true;
        foreach (var part in _parts.Values) part?.Dispose();
        _parts.Clear();
    }

    private void Take(string name, SKImage unpacked)
    {
        if (_isGone)
        {
            unpacked.Dispose();
            return;
        }
        _parts.GetValueOrDefault(name)?.Dispose();
        _parts[name] = unpacked;
    }

    private byte[]? FileOf(string name) => App.Current.Resources.Load<byte[]>($"ground/{name}-{(isNight ? "night" : "day")}.webp");
}
