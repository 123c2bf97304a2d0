/*
 * Checks the studio's cache of rendered files, the WAV format, the measuring of loudness and the
 * peaks for drawing a waveform. The cache test works with temporary folders for scores and output
 * and counts what RenderAll renders. The others use clips whose values can be worked out by hand.
 */
using Twinsight.Workshop.Sound.Measure;

namespace Twinsight.Workshop.Tests.Sound;

public sealed class SoundStudioTests
{
    [Fact]
    public void Only_changed_sounds_are_rendered_again()
    {
        using ScoreFolder scores = new(), output = new();
        string first = Path.Combine(scores.Path, "a.effects"), second = Path.Combine(scores.Path, "b.effects");
        File.WriteAllText(first, "effect One seconds 0.1\n0 block C5\n");
        File.WriteAllText(second, "effect Two seconds 0.1\n0 block C5\neffect Three seconds 0.1\n0 block E5\n");
        Assert.Equal(3, new SoundStudio(scores.Path, output.Path, 2).RenderAll());
        // A new studio has no memory of the previous run, so it must recognise finished sounds by
        // what is on disk.
        Assert.Equal(0, new SoundStudio(scores.Path, output.Path, 2).RenderAll());

        // The added note changes One, while Two and Three come from the other file and stay valid.
        File.AppendAllText(first, "0.05 block G5\n");
        Assert.Equal(1, new SoundStudio(scores.Path, output.Path, 2).RenderAll());
        File.Delete(Path.Combine(output.Path, "effects", "Two.wav"));
        var studio = new SoundStudio(scores.Path, output.Path, 2);
        ClipScore two = studio.Clips.Single(clip => clip.Name == "Two");
        // A cancelled render must not leave a file behind, because the next run could take it for
        // a finished sound.
        Assert.ThrowsAny<OperationCanceledException>(() => studio.Render(two, new CancellationToken(canceled: true)));
        Assert.False(File.Exists(studio.PathOf(two)));
        Assert.True(studio.Render(two));
        Assert.Equal(0, new SoundStudio(scores.Path, output.Path, 2).RenderAll());

        // Without their score, Two and Three no longer belong to the output. The run renders
        // nothing but still removes their files.
        File.Delete(second);
        Assert.Equal(0, new SoundStudio(scores.Path, output.Path, 2).RenderAll());
        Assert.Equal(["One.wav"], Directory.GetFiles(Path.Combine(output.Path, "effects")).Select(Path.GetFileName));
    }

    [Fact]
    public void A_sound_file_contains_what_was_rendered()
    {
        using ScoreFolder output = new();
        var clip = new Clip(32000, [0, 0.5f, -0.5f], [0.25f, -1, 1]);
        string path = Path.Combine(output.Path, "clip.wav");
        WavFile.Write(path, clip);
        Clip read = WavFile.Read(path);
        Assert.Equal(clip.Rate, read.Rate);
        // The tolerance leaves room for storing samples as whole numbers: a 16-bit step, for
        // example, is about 0.00003.
        Assert.All(clip.Left.Zip(read.Left).Concat(clip.Right.Zip(read.Right)), pair => Assert.Equal(pair.First, pair.Second, 0.0001));
    }

    [Theory]
    [InlineData(44100)]
    [InlineData(32000)]
    public void A_tone_of_1_kHz_at_minus_20_dB_measures_minus_20_LUFS(int rate)
    {
        // An amplitude of 0.1 is -20 dB. The tone is in both channels, since in one alone it would
        // measure about 3 lower. At 997 Hz the samples fall on many points of the wave, whereas
        // 1000 Hz at a rate of 32000 would repeat the same 32.
        float[] sine = [.. Enumerable.Range(0, rate * 2).Select(i => (float)(0.1 * Math.Sin(2 * Math.PI * 997 * i / rate)))];
        Assert.Equal(-20, Loudness.Of(new Clip(rate, [.. sine], [.. sine])), 0.1);
        // Silence around a sound doesn't reduce its loudness.
        float[] padded = [.. sine, .. new float[rate * 10]];
        // A plain average over 12 seconds with 2 seconds of tone would be almost 8 dB lower. The
        // wider tolerance allows for measuring blocks that contain the end of the tone.
        Assert.Equal(-20, Loudness.Of(new Clip(rate, [.. padded], [.. padded])), 0.5);
    }

    [Fact]
    public void Peaks_show_the_lowest_and_highest_sample_of_each_column()
    {
        var clip = new Clip(8000, [0, 0.5f, 0.1f, -0.25f], [0, -0.75f, 0, 0]);
        // Both channels share a column. The first two samples give -0.75 from the right and 0.5
        // from the left; the last two give -0.25 and 0.1.
        Assert.Equal([(-0.75f, 0.5f), (-0.25f, 0.1f)], WaveformPeaks.Of(clip, 2));
        // With more columns than samples, the result still has one entry per column.
        Assert.Equal(8, WaveformPeaks.Of(clip, 8).Length);
    }
}
