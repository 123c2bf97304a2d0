/*
 * Renders the game's real sound effects once and checks their names, loudness and pitch. The
 * rendered clips are in a static dictionary that the tests share and only read. The pitch test
 * measures the sound itself rather than the score, using Strength to find the loudest note.
 */
using Twinsight.Workshop.Sound.Measure;

namespace Twinsight.Workshop.Tests.Sound;

public sealed class EffectsTests
{
    /// <summary>
    /// Sounds are rendered side by side, so each render is limited to one thread to keep the two
    /// levels of parallel work from multiplying. The clips stay in memory. Two effects with the
    /// same name make ToDictionary throw, and then every test here fails.
    /// </summary>
    private static readonly Dictionary<string, Clip> Effects = new SoundStudio(ScoreFolder.Real(), "unused", 1).Clips
        .Where(score => !score.IsMusic).AsParallel()
        .ToDictionary(score => score.Name, score => score.Render(new ParallelOptions { MaxDegreeOfParallelism = 1 }));

    [Fact]
    public void Every_sound_that_the_game_plays_by_name_exists()
    {
        string[] names =
        [
            "FindMiss", "TimeAlert", "WinScreen", "LoseScreen", "GetTip", "Click", "TokenFlight", "TokenCounter", "PutPiece", "WinPictavo", "ArtKeyFly",
            "CoinsPopUp", "CoinsMultiply", "CoinsCollect", "ChestOpen", "StarFlyAnimation", "CalendarMonthAnimation", "CupScreenAnimation", "WinSound",
            "TrophySound", "um_slots_activate", "um_slots_spin", "um_slots_stop", "um_slots_win_1", "um_slots_win_2", "um_slots_win_3",
            "ErrandStep", "ErrandTap", "ErrandPop", "ErrandThud", "ErrandWhoosh", "ErrandDig", "ErrandHum", "ErrandFall",
            .. Enumerable.Range(1, 15).Select(found => $"FindRight{found}"),
        ];
        // A failure lists the missing names. Effects that aren't in the list are allowed.
        Assert.Empty(names.Except(Effects.Keys));
    }

    [Fact]
    public void Effects_have_equal_loudness_and_no_clipping_or_clicks()
    {
        // The spinning sound is the one measured as a loop, where the end runs on into the start.
        Dictionary<string, ClipMeasures> measures = Effects.ToDictionary(
            effect => effect.Key, effect => ClipMeasures.Of(effect.Value, loops: effect.Key == "um_slots_spin"));
        // Clips are judged against the point halfway between the quietest and the loudest, so this
        // limits how far they lie apart, not how loud they are: -18 and -14 would give -16.
        double middle = (measures.Values.Min(m => m.Loudness) + measures.Values.Max(m => m.Loudness)) / 2;
        Assert.Empty(measures.SelectMany(m => m.Value.FindFaults(false, middle).Select(fault => $"{m.Key}: {fault}")));
    }

    [Fact]
    public void Each_found_difference_sounds_higher_than_the_one_before()
    {
        double before = 0;
        for (int found = 1; found <= 15; found++)
        {
            Clip clip = Effects[$"FindRight{found}"];
            // Tries the 60 pitches from 48 to 107 and takes the strongest. The factor 1.1 below
            // asks for more than a semitone, which is a factor of about 1.06; a whole tone, about
            // 1.12, is enough.
            double loudest = Enumerable.Range(48, 60).Select(Pitch.Frequency).MaxBy(frequency => Strength(clip, frequency));
            Assert.True(loudest > before * 1.1, $"find {found} sounds at {loudest:0} Hz after {before:0} Hz");
            before = loudest;
        }
    }

    /// <summary>
    /// Computes one Fourier component over the first fifth of a second of the left channel. Adding
    /// the squares of the cosine and sine sums makes the result independent of phase. It isn't
    /// scaled by length, so it serves to compare frequencies within a clip. A clip shorter than
    /// that would end in an index error.
    /// </summary>
    private static double Strength(Clip clip, double frequency)
    {
        double real = 0, imaginary = 0;
        for (int i = 0; i < clip.Rate / 5; i++)
        {
            double angle = 2 * Math.PI * frequency * i / clip.Rate;
            real += clip.Left[i] * Math.Cos(angle);
            imaginary += clip.Left[i] * Math.Sin(angle);
        }
        return real * real + imaginary * imaginary;
    }
}
