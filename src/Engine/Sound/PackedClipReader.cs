using Concentus;

namespace Twinsight.Engine;

/// <summary>Decodes a sound during playback. The mixer can't wait for the disk, so it gets silence until the file is loaded.</summary>
internal sealed class PackedClipReader(Task<PackedSound> file, int frames) : ClipReader
{
    private readonly IOpusDecoder _decoder = PackedSound.MakeDecoder();
    private readonly float[] _packet = new float[PackedSound.PacketFrames * 2];
    private int _next, _packets, _known;
    private bool _isMissed;

    public override int Read(Span<float> stereo)
    {
        int count = Math.Min(stereo.Length / 2, frames - _next);
        if (count <= 0) return 0;
        if (!file.IsCompletedSuccessfully)
        {
            if (file.IsFaulted && !_isMissed) Log.Error("A music file is missing or damaged; silence is played for its length.", file.Exception);
            _isMissed |= file.IsFaulted;
            stereo[..(count * 2)].Clear();
            // A file that loads late is played from its start; a missing one stays silent for its normal length.
            if (file.IsFaulted) _next += count;
            return count;
        }
        var sound = file.Result;
        // The position in the decoded packets, whose first frames are skipped.
        int place = _next + sound.Skipped;
        while (_known <= place)
        {
            _decoder.Decode(sound.PacketAt(_packets++), _packet, PackedSound.PacketFrames);
            _known += PackedSound.PacketFrames;
        }
        int left = _known - place;
        count = Math.Min(count, left);
        _packet.AsSpan((PackedSound.PacketFrames - left) * 2, count * 2).CopyTo(stereo);
        _next += count;
        return count;
    }

    public override void Restart()
    {
        _decoder.ResetState();
        (_next, _packets, _known) = (0, 0, 0);
    }
}
