/*
 * Streams a sound from disk through two tasks, one for the piece being played and one for the
 * piece after it. Read decodes from the current piece and, at its end, moves the waiting one up
 * and starts the next fetch. The first piece stays in memory, so Restart can go back to it at
 * once.
 */
namespace Twinsight.Engine;

/// <summary>Reads a file in pieces of two seconds, always one ahead, so that the mixer never waits for the disk.</summary>
internal sealed class FileClipReader(string file, Wave wave) : ClipReader
{
    private const int Piece = 1 << 16;

    // Kept, so that what is repeated goes on without a gap.
    private readonly Task<byte[]> _begin = Fetch(file, wave, 0);

    private readonly float[] _samples = new float[1024 * wave.Channels];
    private Task<byte[]>? _later;
    private Task<byte[]> _ahead = Fetch(file, wave, Piece);
    private long _first, _next;
    private bool _isCut;

    internal bool IsLoaded => Now.IsCompleted && _ahead.IsCompleted;

    private Task<byte[]> Now => _later ?? _begin;

    public override int Read(Span<float> stereo)
    {
        // Ends at the piece or the sound, whichever ends first, so a call never needs two pieces.
        // After the last frame the count is 0.
        int count = (int)Math.Min(Math.Min(stereo.Length / 2, 1024), Math.Min(wave.Frames, _first + Piece) - _next);
        var piece = Now;
        if (!piece.IsCompleted)
        {
            // The mixer can't wait; the sound goes on a little later.
            stereo[..(count * 2)].Clear();
            // _next stays where it is, so no frames are lost while the piece loads.
            return count;
        }
        long place = wave.PlaceOf(_next) - wave.PlaceOf(_first);
        // A piece that came back short still plays up to the last block it holds in full.
        if (!piece.IsCompletedSuccessfully || piece.Result.Length < wave.PlaceOf(_next + count) - wave.PlaceOf(_first))
        {
            if (!_isCut) Log.Error($"The sound '{file}' has gone or was cut; it is silent for as long as it should last.", piece.Exception);
            _isCut = true;
            stereo[..(count * 2)].Clear();
        }
        else
        {
            var samples = _samples.AsSpan(0, count * wave.Channels);
            wave.Decode(piece.Result.AsSpan((int)place), samples);
            Spread(samples, wave.Channels, stereo[..(count * 2)]);
        }
        _next += count;
        if (_next < _first + Piece) return count;
        _first = _next;
        (_later, _ahead) = (_ahead, Fetch(file, wave, _first + Piece));
        return count;
    }

    public override void Restart()
    {
        _next = 0;
        // Within the first piece, _ahead already holds the second, so only the position goes back.
        if (_first == 0) return;
        (_first, _later, _ahead) = (0, null, Fetch(file, wave, Piece));
    }

    private static Task<byte[]> Fetch(string file, Wave wave, long first) => Task.Run(() =>
    {
        long start = wave.PlaceOf(first), end = wave.PlaceOf(Math.Min(first + Piece, wave.Frames));
        if (end <= start) return [];
        using var handle = File.OpenHandle(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var bytes = new byte[end - start];
        int known = 0;
        while (known < bytes.Length && RandomAccess.Read(handle, bytes.AsSpan(known), start + known) is var read and > 0) known += read;
        // The shorter array is how Read learns that the file ended early.
        return known == bytes.Length ? bytes : bytes[..known];
    });
}
