/*
 * Checks the game's real music and, with tiny scores, the code that reads, arranges, reviews and
 * plays it. Text goes through MusicReader to a MusicScore, ScoreArranger turns that into notes,
 * and SoundStudio.Play turns the score into a clip. Tests of harmony, length and voices stop
 * before the sound, which is slow to render; the last tests need real samples and shorten long
 * pieces first. The small scores share Header, to which each test adds its sections and a form.
 */
using Twinsight.Workshop.Sound.Measure;
using Twinsight.Workshop.Sound.Score;

namespace Twinsight.Workshop.Tests.Sound;

public sealed class MusicTests
{
    private const string Header = "playlist GameMusic 1\nkey C major\nmetre 4/4\ntempo 120\nvoicing E3 A4\npart lead flute\npart low clarinet\npart pad pad\n";

    /// <summary>
    /// Reads the files at each call, so a test may shorten the form of a piece without changing it
    /// for others.
    /// </summary>
    private static List<MusicScore> Pieces() => [.. Directory.GetFiles(ScoreFolder.Real(), "*.music").Select(SoundStudio.ReadMusic)];

    [Fact]
    public void Each_playlist_has_at_least_three_tracks_of_at_least_two_minutes()
    {
        List<MusicScore> pieces = Pieces();
        Assert.All(pieces, piece => Assert.True(new MusicPerformance(piece, ScoreArranger.Arrange(piece)).Seconds >= 120, piece.Title));
        Assert.True(pieces.Count(piece => piece.Playlist == "MenuMusic") >= 3);
        Assert.True(pieces.Count(piece => piece.Playlist == "GameMusic") >= 3);
    }

    [Fact]
    public void No_track_has_notes_outside_the_harmony_or_clashing_voices() =>
        Assert.Empty(Pieces().SelectMany(piece => HarmonyReview.FindFaults(piece).Select(fault => $"{piece.Title}: {fault}")));

    [Fact]
    public void The_sounds_of_found_differences_are_in_key_with_every_level_track()
    {
        // The notes are listed here and not taken from the effects, so this list has to follow if
        // the sounds of found differences change.
        string[] ladder = ["C4", "D4", "E4", "G4", "A4"];
        foreach (MusicScore piece in Pieces().Where(piece => piece.Playlist == "GameMusic"))
            Assert.All(ladder, note => Assert.True(Pitch.TryParse(note, out int pitch) && piece.Key.Contains(pitch), $"{note} is not in the key of {piece.Title}"));
    }

    /// <summary>
    /// F5 over E4 clashes although they are more than an octave apart. A foreign note is accepted
    /// if it is short and moves on by a step, as F#5 to G5 does. B5 over C4 is accepted because
    /// Cmaj7 contains both.
    /// </summary>
    [Theory]
    [InlineData("C", "F#5:4 C5:4", "-:8", "outside the key")]
    [InlineData("C", "A4:4 E5:4", "-:8", "not in the chord C")]
    [InlineData("C", "F5:4 E5:4", "E4:8", "E4 clashes with F5")]
    [InlineData("C", "F#5:2 G5:6", "-:8", null)]
    [InlineData("Cmaj7", "B5:8", "C4:8", null)]
    public void The_review_finds_mistakes_in_harmony(string chord, string lead, string low, string? fault)
    {
        MusicScore score = MusicReader.Read("test", $"{Header}section a\nchords {chord}\nlead {lead}\nlow {low}\nform a");
        List<string> faults = HarmonyReview.FindFaults(score);
        if (fault == null)
            Assert.Empty(faults);
        else
            Assert.Contains(faults, text => text.Contains(fault));
    }

    /// <summary>
    /// Lengths after the colon are in steps, so C5:7 leaves 1 of the 8 empty and C5:9 exceeds them.
    /// The "1" in "lead 1:8" refers to a note of the current chord, and the chord "-" provides
    /// none.
    /// </summary>
    [Theory]
    [InlineData("section a\nchords C\nlead C5:7\nform a", "bar 1: 1 steps are missing")]
    [InlineData("section a\nchords C\nlead C5:9\nform a", "is too long for the bar")]
    [InlineData("section a\nchords C | G\nlead C5:8\nform a", "lead has 1 bars, but the chords have 2")]
    [InlineData("section a\nchords X\nform a", "there is no chord 'X'")]
    [InlineData("section a\nviolin C5:8", "line 10: there is no part 'violin'")]
    [InlineData("section a\nchords -\nlead 1:8\nform a", "at a place without a chord")]
    [InlineData("form b", "the section 'b', which doesn't exist")]
    public void A_mistake_in_a_score_is_reported_with_its_position(string text, string message)
    {
        // Some mistakes show up while reading and others while arranging, so both calls are inside
        // the check.
        var error = Assert.Throws<ScoreException>(() => ScoreArranger.Arrange(MusicReader.Read("test", Header + text)));
        Assert.Contains(message, error.Message);
    }

    [Fact]
    public void Chord_voices_move_in_small_steps_and_keep_common_notes()
    {
        MusicScore score = MusicReader.Read("test", Header + "section a\nchords C | Am | F | G7 | C\npad hold\nform a");
        List<ScoreNote> notes = ScoreArranger.Arrange(score);
        // Collects the notes that sound at the start of each bar, including those held from an
        // earlier bar. A note that ends exactly there is left out. Sorting by pitch lets the next
        // check pair voices from low to high and limit each to a move of 4 semitones.
        int[][] chords = [.. Enumerable.Range(0, 5).Select(bar => notes
            .Where(n => n.Start <= bar * score.TicksPerBar && n.End > bar * score.TicksPerBar).Select(n => n.Pitch).Order().ToArray())];
        for (int bar = 1; bar < chords.Length; bar++)
            Assert.All(chords[bar].Zip(chords[bar - 1]), pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 0, 4));
        // With four voices, striking all five chords afresh would give 20 notes, so a smaller
        // number means that some were held.
        Assert.True(notes.Count < 20, "a note that two chords share must be held, not played again");
    }

    [Fact]
    public void The_bass_continues_in_small_steps_at_the_end_of_its_octave()
    {
        // R follows the bass of the chord, which is the note after a slash if there is one: A B C
        // D E D C B A. These are steps of 1 or 2 semitones, so a larger interval means that the
        // bass jumped an octave instead of going on.
        MusicScore score = MusicReader.Read("test", Header + "section a\nchords Am | G/B | C | Dm | C/E | Dm | C | G/B | Am\nlow pattern R:8\nform a");
        int[] bass = [.. ScoreArranger.Arrange(score).Select(note => note.Pitch)];
        Assert.All(bass.Zip(bass.Skip(1)), pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 1, 2));
    }

    [Fact]
    public void Notes_that_ring_at_the_end_continue_at_the_start_of_the_loop()
    {
        // The only note starts 6 steps into the second bar, at 2 + 1.5 = 3.5 seconds, and ends
        // with the piece at 4 seconds. What rings on after that can be heard only if it is added
        // to the start.
        MusicScore score = MusicReader.Read("test", Header + "section a\nchords C | C\nlead -:8 | -:6 C5:2\nform a");
        Clip clip = SoundStudio.Play(score);
        Assert.True(clip.Left.Take(clip.Rate / 10).Max() > 0.01, "the last note's end is cut off");
        // The largest difference between neighbouring samples inside the clip is the measure for
        // the seam: going from the last sample to the first may not be a bigger jump.
        float inside = clip.Left.Zip(clip.Left.Skip(1), (a, b) => Math.Abs(a - b)).Max();
        Assert.True(Math.Abs(clip.Left[0] - clip.Left[^1]) <= inside, "the wave jumps at the end of the loop");
        // Second 3 is after the ringing at the start has faded and before the note at 3.5 seconds.
        Assert.True(clip.Left.Skip(clip.Rate * 3).Take(clip.Rate / 10).Max() < 0.01, "the piece should be silent before its only note");
    }

    [Fact]
    public void The_number_of_cores_does_not_change_a_track()
    {
        MusicScore piece = Pieces()[0];
        // One section is enough and keeps the test quick.
        piece.Form.RemoveRange(1, piece.Form.Count - 1);
        Clip alone = SoundStudio.Play(piece, new ParallelOptions { MaxDegreeOfParallelism = 1 }), together = SoundStudio.Play(piece);
        // The samples must be exactly equal. Adding floats in another order can change the last
        // digits, so parallel parts have to be mixed in a fixed order.
        Assert.Equal(alone.Left, together.Left);
        Assert.Equal(alone.Right, together.Right);
    }

    [Fact]
    public void Music_is_ten_loudness_units_quieter_than_effects_and_has_no_clicks()
    {
        MusicScore piece = Pieces()[^1];
        // Keeps the first two entries of the form; a form with fewer would throw here.
        piece.Form.RemoveRange(2, piece.Form.Count - 2);
        Clip clip = SoundStudio.Play(piece);
        // Finish changes the clip in place, so it must run before the measuring.
        Mastering.Finish(clip, Mastering.MusicLoudness, loops: true);
        // The reference passed is the loudness of effects, because music is judged by its distance
        // from them.
        Assert.Empty(ClipMeasures.Of(clip, loops: true).FindFaults(true, Mastering.EffectLoudness));
    }
}
