namespace Twinsight.Engine;

/// <summary>Fetches a file as a whole when it begins to play, so that no later moment waits for the disk.</summary>
internal sealed class FileClipReader(string file, Wave wave) : ClipReader
{
    private readonly Task<byte[]> _loading = Task.Run(() => File.ReadAllBytes(file));
    private readonly float[] _samples = new float[1024 * wave.Channels];
    private long _next;

    internal bool IsLoaded => _loading.IsCompleted;

    public override int Read(Span<float> stereo)
    {
        int count = (int)Math.Min(Math.Min(stereo.Length / 2, 1024), wave.Frames - _next);
        if (!_loading.IsCompleted)
        {
            // The mixer can't wait; the sound begins a little later.
            stereo[..(count * 2)].Clear();
            return count;
        }
        if (!_loading.IsCompletedSuccessfully || _loading.Result.Length < wave.PlaceOf(wave.Frames))
        {
            if (_next == 0) Log.Error($"The sound '{file}' has gone or was cut; it is silent for as long as it should last.", _loading.Exception);
            stereo[..(count * 2)].Clear();
            _next += count;
            return count;
        }
        var samples = _samples.AsSpan(0, count * wave.Channels);
        wave.Decode(_loading.Result.AsSpan((int)wave.PlaceOf(_next)), samples);
        Spread(samples, wave.Channels, stereo[..(count * 2)]);
        _next += count;
        return count;
    }

    public override void Restart() => _next = 0;
}
