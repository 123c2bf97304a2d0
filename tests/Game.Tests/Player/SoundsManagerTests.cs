/*
 * Plays sounds through SoundsManager and counts in PlaybackController what is running, to check
 * that misses and the time alert wait for each other while clicks and finds start at once.
 */
namespace Twinsight.Game.Tests;

public sealed class SoundsManagerTests : IDisposable
{
    private readonly Headless _game = new();

    public SoundsManagerTests()
    {
        // The instance is dropped; the tests use only the static methods, after this constructor
        // has run.
        _ = new SoundsManager();
        PlaybackController.AddSettings(new SoundEngineSettingsDynamic([Sound("FindMiss"), Sound("TimeAlert"), Sound("Click"), Sound("FindRight3")], [], 1));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Misses_in_one_frame_are_heard_one_after_another()
    {
        for (int i = 0; i < 3; i++) SoundsManager.PlaySound(SoundType.FindMiss);
        SoundsManager.PlaySound(SoundType.TimeAlert);
        var heard = new List<string>();
        for (int i = 0; i < 5; i++)
        {
            // Two digits, misses then alerts: "10" is one miss and no alert. A clip lasts 4000 /
            // 8000 = 0.5 s, so each step of 0.52 s outlasts one.
            heard.Add($"{Playing("FindMiss")}{Playing("TimeAlert")}");
            _game.StepSeconds(0.52);
        }
        Assert.Equal(["10", "10", "10", "01", "00"], heard);
    }

    [Fact]
    public void A_miss_sound_that_was_stopped_does_not_delay_later_ones()
    {
        SoundsManager.PlaySound(SoundType.FindMiss);
        SoundsManager.PlaySound(SoundType.FindMiss);
        SoundsManager.StopAll();
        // The second miss was still waiting, so StopAll must drop it too, or it could start during
        // this step.
        _game.StepSeconds(0.1);
        Assert.Equal(0, Playing("FindMiss"));
        SoundsManager.PlaySound(SoundType.FindMiss);
        Assert.Equal(1, Playing("FindMiss"));
        // A change of scene stops all sounds directly in the engine.
        PlaybackController.StopAllSounds();
        // With no miss running any more, the alert must not wait for one.
        SoundsManager.PlaySound(SoundType.TimeAlert);
        Assert.Equal(1, Playing("TimeAlert"));
    }

    [Fact]
    public void Each_find_has_a_sound_of_its_own_and_other_sounds_play_at_once()
    {
        SoundsManager.PlayFindObject(3);
        SoundsManager.PlaySound(SoundType.Click);
        SoundsManager.PlaySound(SoundType.Click);
        Assert.Equal((1, 2), (Playing("FindRight3"), Playing("Click")));
    }

    private static int Playing(string id) => PlaybackController.GetPlayingSounds(id);

    private static SoundModel Sound(string id) => new(id, new AudioClipModel { AudioClip = Engine.Clip.Create(new float[4000], 8000) });
}
