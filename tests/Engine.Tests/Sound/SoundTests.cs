/*
 * Checks the timing of sounds, the mixed samples, and the reading of sound files. Time passes in
 * two ways: stepping the game moves its clock, while Mix asks the mixer directly for a stretch of
 * stereo samples, left and right in turn. Tone creates clips with a known sine and Play starts
 * them on a new node, so AssertSine can compare the mix with the expected wave. The file tests
 * build their data in memory or on disk and compare what a clip's reader returns.
 */
namespace Twinsight.Engine.Tests.Sound;

public sealed class SoundTests : IDisposable
{
    /// <summary>
    /// The prefix is needed, because Sound alone would mean the namespace of these tests.
    /// </summary>
    private const int Rate = Engine.Sound.Rate;

    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Sounds_end_on_time_even_when_no_audio_is_played()
    {
        var clip = Tone(1, 44100, 440);
        // With the delay this sound ends at 1.5 seconds, and it counts as playing while it waits.
        // The next one runs at double speed and ends at 0.5, between the first two checks.
        var once = Play(clip, delay: 0.5);
        var fast = Play(clip, pitch: 2);
        var endless = Play(clip, loops: true);
        _game.StepSeconds(0.45);
        Assert.Equal((true, true, true), (once.IsPlaying, fast.IsPlaying, endless.IsPlaying));
        _game.StepSeconds(0.1);
        Assert.Equal((true, false, true), (once.IsPlaying, fast.IsPlaying, endless.IsPlaying));
        _game.StepSeconds(1);
        Assert.Equal((false, false, true), (once.IsPlaying, fast.IsPlaying, endless.IsPlaying));
        endless.Stop();
        Assert.False(endless.IsPlaying);
        once.Play();
        once.Node.Active = false;
        Assert.False(once.IsPlaying);
    }

    [Fact]
    public void A_clip_keeps_its_pitch_at_any_sample_rate_and_changes_it_with_the_pitch_setting()
    {
        Play(Tone(1, 44100, 440));
        AssertSine(Mix(0.5), 440, 0.5f);
        var source = Play(Tone(1, 22050, 300), pitch: 1.5f);
        // This second lets both sounds run out: the first has 0.5 seconds left, the other lasts 1
        // / 1.5 = 0.67. The source is then played again and heard alone, at 300 * 1.5 = 450 Hz.
        Mix(1);
        source.Play();
        AssertSine(Mix(0.3), 450, 0.5f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_loop_has_no_gap(bool decodedWhilePlaying)
    {
        // Both clips hold a whole number of waves, so a loop without a gap is one continuous sine.
        var clip = decodedWhilePlaying ? Clip.Decode(File.ReadAllBytes(Path.Combine("Sound", "tone.ogg"))) : Tone(0.05, 8000, 400);
        Play(clip, loops: true);
        var mix = Mix(clip.Length + 0.5);
        // The checked part begins about 0.01 seconds before the first end of the clip, so that it
        // contains the seam. The start is rounded down to a multiple of 240 values, which is even
        // and so keeps left and right in their places.
        AssertSine(mix.AsSpan((int)((clip.Length - 0.01) * Rate) * 2 / 240 * 240), 400, 0.5f, 0.05f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Muting_and_losing_focus_silence_a_sound_at_once_without_a_click(bool background)
    {
        var source = Play(Tone(2, 48000, 100));
        Mix(0.1);
        Silence(true);
        var after = Mix(0.1);
        // A short fade is allowed: from value 960, which is frame 480, there must be silence.
        Assert.All(after[960..], s => Assert.Equal(0, s));
        float jump = 0;
        // Values two apart belong to the same channel. The tone itself changes by at most 0.5 *
        // Tau * 100 / 48000 = 0.0065 from one of its samples to the next, so the limit of 0.02
        // leaves room for a fade but not for a jump.
        for (int i = 2; i < after.Length; i++) jump = Math.Max(jump, Math.Abs(after[i] - after[i - 2]));
        Assert.InRange(jump, 0, 0.02f);
        Silence(false);
        Mix(0.05);
        // At 100 Hz, 0.05 seconds hold five waves, so a peak near 0.5 must be among them once the
        // sound is back.
        Assert.Contains(Mix(0.05), s => s > 0.4f);

        void Silence(bool on)
        {
            if (background) _game.App.SetFocus(!on);
            else source.Muted = on;
        }
    }

    [Theory]
    [InlineData(8, 1, 0.01f)]
    [InlineData(16, 1, 0.0001f)]
    [InlineData(24, 1, 0.00001f)]
    [InlineData(32, 1, 0.00001f)]
    [InlineData(32, 3, 0.00001f)]
    public void Wav_files_of_all_bit_depths_are_read(int bits, int kind, float error)
    {
        var clip = Clip.Decode(WaveFile(bits, kind, [0, 0.5f, -0.5f, 0.25f]));
        Assert.Equal(2.0 / Rate, clip.Length, 9);
        var read = new float[4];
        // Read returns the number of frames, not of values: 2 frames fill 4 floats.
        Assert.Equal(2, clip.Open().Read(read));
        Assert.Equal([0, 0.5f, -0.5f, 0.25f], read, (a, b) => Math.Abs(a - b) <= error);
    }

    [Fact]
    public void Packed_music_sounds_like_the_original_and_loops_without_a_gap()
    {
        // A whole number of waves, so that the end continues at the start.
        const int rate = 32000;
        var samples = new float[rate * 2 * 2];
        // i / 2 is the frame, as a whole number, and i % 2 the channel. In 2 seconds the left one
        // makes 880 waves and the right one 1320.
        for (int i = 0; i < samples.Length; i++) samples[i] = 0.4f * (float)Math.Sin(i / 2 * (i % 2 == 0 ? 440 : 660) * Math.Tau / rate);
        var file = Path.Combine(_game.App.Files.Folder, "long.music");
        var packed = PackedSound.Pack([.. samples.Where((_, i) => i % 2 == 0)], [.. samples.Where((_, i) => i % 2 == 1)], rate);
        // As 16-bit values the samples would take 256,000 bytes; the packed file must be at least
        // six times smaller.
        Assert.InRange(packed.Length, 1000, samples.Length * 2 / 6);
        File.WriteAllBytes(file, packed);
        var clip = Clip.OpenFile(file);
        Assert.Equal((2, rate), (clip.Length, clip.Rate));
        using var reader = clip.Open();
        var block = new float[2000];
        for (int round = 0; round < 2; round++)
        {
            var heard = new List<float>();
            // The reader returns silence until the file is loaded, and then starts at the beginning.
            while (round == 0 && heard.Count == 0)
            {
                int read = reader.Read(block);
                if (block.AsSpan(0, read * 2).ContainsAnyExcept(0f)) heard.AddRange(block.AsSpan(0, read * 2));
            }
            while (reader.Read(block) is var read and > 0) heard.AddRange(block.AsSpan(0, read * 2));
            Assert.Equal(samples, heard, (a, b) => Math.Abs(a - b) <= 0.03f);
            reader.Restart();
        }
    }

    [Fact]
    public void A_packed_file_that_is_deleted_plays_silence_for_its_length_and_a_cut_one_is_an_error()
    {
        var file = Path.Combine(_game.App.Files.Folder, "long.music");
        var packed = PackedSound.Pack(new float[3000], new float[3000], 32000);
        // With only the last two bytes missing, the file must be refused on opening, not later
        // during playback.
        File.WriteAllBytes(file, packed[..^2]);
        Assert.Throws<InvalidDataException>(() => Clip.OpenFile(file));
        File.WriteAllBytes(file, packed);
        var clip = Clip.OpenFile(file);
        File.Delete(file);
        using var reader = clip.Open();
        // If the clip ended at once, a playlist would try the next file in every frame.
        var heard = new float[2000];
        int most = 0;
        // The second half of the condition only counts the reads that returned something, as the
        // number is never reached. The 3000 frames need at least three reads of 1000.
        Assert.True(SpinWait.SpinUntil(() => reader.Read(heard) == 0 || ++most == int.MaxValue, 10_000));
        Assert.InRange(most, 3, int.MaxValue);
        Assert.DoesNotContain(heard, static sample => sample != 0);
    }

    [Fact]
    public void Damaged_sound_files_are_errors()
    {
        var ogg = File.ReadAllBytes(Path.Combine("Sound", "tone.ogg"));
        // In turn: an ogg file that breaks off early, a RIFF header without chunks, bytes of no
        // known format, and a bit depth that is not supported.
        Assert.Throws<InvalidDataException>(() => Clip.Decode(ogg[..60]));
        Assert.Throws<InvalidDataException>(() => Clip.Decode("RIFF----WAVE"u8.ToArray()));
        Assert.Throws<InvalidDataException>(() => Clip.Decode([1, 2, 3]));
        Assert.Throws<InvalidDataException>(() => Clip.Decode(WaveFile(12, 1, [0, 0])));
    }

    /// <summary>
    /// Creates a single channel with height 0.5, starting at phase zero.
    /// </summary>
    private static Clip Tone(double seconds, int rate, double pitch)
    {
        var samples = new float[(int)(seconds * rate)];
        for (int i = 0; i < samples.Length; i++) samples[i] = 0.5f * (float)Math.Sin(i * pitch * Math.Tau / rate);
        return Clip.Create(samples, rate);
    }

    private static SoundSource Play(Clip clip, double delay = 0, float pitch = 1, bool loops = false)
    {
        var source = new Node("Source").Add(new SoundSource { Clip = clip, Pitch = pitch, Loops = loops });
        source.Play(delay);
        return source;
    }

    /// <summary>
    /// Advances the playing sounds by the given time without stepping the game. The array holds two
    /// values per frame.
    /// </summary>
    private float[] Mix(double seconds)
    {
        var mix = new float[(int)Math.Round(seconds * Rate) * 2];
        _game.App.Sound.Mix(mix);
        return mix;
    }

    /// <summary>Checks that both channels hold a sine of the given pitch and height, in any phase.</summary>
    private static void AssertSine(ReadOnlySpan<float> mix, double pitch, float height, float error = 0.01f)
    {
        // Averaging the product with a sine and with a cosine gives the two parts of the wave, and
        // the root of their squares is its height in any phase. A wave of height 0.5 that is a
        // quarter ahead gives 0 and 0.5, so again 0.5.
        double sine = 0, cosine = 0;
        int count = mix.Length / 2;
        for (int i = 0; i < count; i++)
        {
            sine += mix[i * 2] * Math.Sin(i * pitch * Math.Tau / Rate) * 2 / count;
            cosine += mix[i * 2] * Math.Cos(i * pitch * Math.Tau / Rate) * 2 / count;
        }
        Assert.Equal(height, Math.Sqrt(sine * sine + cosine * cosine), error);
        for (int i = 0; i < count; i++)
        {
            double wanted = sine * Math.Sin(i * pitch * Math.Tau / Rate) + cosine * Math.Cos(i * pitch * Math.Tau / Rate);
            // The height alone could hide a short gap or click, so each frame is also compared
            // with the fitted wave.
            Assert.True(Math.Abs(mix[i * 2] - wanted) < error, $"Frame {i} is {mix[i * 2]} instead of {wanted}.");
            Assert.Equal(mix[i * 2], mix[i * 2 + 1]);
        }
    }

    /// <summary>
    /// Builds a stereo file by hand. The size after RIFF is left as four dashes, so a reader that
    /// relied on it would fail.
    /// </summary>
    private static byte[] WaveFile(int bits, int kind, float[] samples)
    {
        using var stream = new MemoryStream();
        using var file = new BinaryWriter(stream);
        int width = bits / 8;
        file.Write("RIFF----WAVEfmt "u8);
        file.Write(16);
        file.Write((short)kind);
        file.Write((short)2);
        file.Write(Rate);
        file.Write(Rate * 2 * width);
        file.Write((short)(2 * width));
        file.Write((short)bits);
        // An unknown chunk of odd length before the samples.
        file.Write("note"u8);
        // Chunks are padded to an even length, but the length field does not count the padding: it
        // says 3, and 4 bytes follow. A reader that skips only 3 misses the start of the data
        // chunk.
        file.Write(3);
        file.Write("abc\0"u8);
        file.Write("data"u8);
        file.Write(samples.Length * width);
        foreach (var sample in samples)
        {
            // Samples of 8 bits are unsigned around 128, so 0.5 becomes 191. Wider ones are scaled
            // to 32 bits and keep only their upper bytes, which come last in little-endian order:
            // with 16 bits 0.5 is 0x40000000, and 0x4000 is written.
            if (kind == 3) file.Write(sample);
            else if (bits == 8) file.Write((byte)(128 + sample * 127));
            else file.Write(BitConverter.GetBytes((int)(sample * 2147483647)).AsSpan(4 - width));
        }
        return stream.ToArray();
    }
}
