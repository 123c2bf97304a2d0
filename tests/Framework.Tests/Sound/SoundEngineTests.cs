/*
 * Plays sounds and playlists through the static methods of PlaybackController and checks what the
 * sources on the node MixerController do. A test registers its sounds with Add, starts them by
 * name and lets time pass by stepping _game. Results are read from Sources, GetPlayingSounds or a
 * callback. Clip makes clips of a known length, on which the timing of the tests rests.
 */
using static Twinsight.Framework.Sound.PlaybackController;

namespace Twinsight.Framework.Tests.Sound;

public sealed class SoundEngineTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_sound_respects_its_limit_of_simultaneous_plays_and_reports_its_end_unless_stopped()
    {
        // Of five Click plays the limit lets two start, while all five of Free run. One Click is
        // then stopped and the other ends after 0.5 seconds, so the callback runs once. Refused
        // plays, the stopped one and the unknown name "Nobody" do not call it.
        Add(new SoundModel("Click", Clip(0.5)) { MaxCountSameTime = 2 }, new SoundModel("Free", Clip(0.5)));
        int ended = 0;
        for (int i = 0; i < 5; i++)
        {
            PlaySound("Click", 0, 2, () => ended++);
            PlaySound("Free");
        }
        PlaySound("Nobody", 0, 1, () => ended++);
        Assert.Equal((2, 5), (GetPlayingSounds("Click"), GetPlayingSounds("Free")));
        StopLastSound("Click");
        _game.StepSeconds(0.45);
        Assert.Equal((1, 0), (GetPlayingSounds("Click"), ended));
        _game.StepSeconds(0.1);
        Assert.Equal((0, 1), (GetPlayingSounds("Click"), ended));
    }

    [Fact]
    public void A_looping_sound_ends_only_when_stopped_and_stopping_all_sounds_keeps_the_music()
    {
        Add([new SoundModel("Spin", Clip(0.1))], [new MusicPlaylist("Menu", Clip(9))]);
        // The callback fails the test if it ever runs, so StopAllSounds must not report an end
        // either. Three seconds are thirty lengths of this clip.
        PlaySound("Spin", 0.1f, 0, () => Assert.Fail("A loop has no end."));
        PlayPlaylist("Menu");
        _game.StepSeconds(3);
        Assert.Equal(1, GetPlayingSounds("Spin"));
        StopAllSounds();
        // GetPlayingSounds also counts a playlist by its name, which shows that the music goes on.
        Assert.Equal((0, 1), (GetPlayingSounds("Spin"), GetPlayingSounds("Menu")));
    }

    [Fact]
    public void Music_is_audible_again_after_the_last_mute_reason_is_removed()
    {
        Add([], [new MusicPlaylist("Menu", Clip(0.2), Clip(0.2))]);
        var told = new List<bool>();
        OnMusicMuteChanged += told.Add;
        PlayPlaylist("Menu");
        AddMusicMuteReason("pausewindow");
        AddMusicMuteReason("rewarded");
        // A reason counts once however often it is added: a single removal of "rewarded" is enough
        // below. Removing "pausewindow" twice does no harm either.
        AddMusicMuteReason("rewarded");
        Assert.True(Sources.Single().Muted);
        // The next track starts muted too.
        _game.StepSeconds(0.3);
        Assert.True(Sources.Single().Muted);
        RemoveMusicMuteReason("pausewindow");
        RemoveMusicMuteReason("pausewindow");
        Assert.True(MusicMute);
        RemoveMusicMuteReason("rewarded");
        Assert.False(Sources.Single().Muted);
        Assert.False(SoundMute);
        // Listeners hear only of the first reason to arrive and the last one to go, not of the
        // calls in between.
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void When_two_settings_define_the_same_sound_the_one_with_the_higher_priority_is_used()
    {
        AudioClipModel low = Clip(1), high = Clip(1);
        var strong = new SoundEngineSettingsDynamic([new SoundModel("Click", high)], [], 200);
        AddSettings(strong);
        // Added later but with a lower priority than 200, so it does not replace the sound. It is
        // used only after the stronger settings have been removed.
        AddSettings(new SoundEngineSettingsScriptable { SoundsModels = [new SoundModel("Click", low)] });
        PlaySound("Click");
        Assert.Same(high.AudioClip, Sources.Single().Clip);
        RemoveSettings(strong);
        // Stops the old sound first, so that its source is free again and Sources.Single still
        // finds exactly one.
        StopAllSounds("Click");
        PlaySound("Click");
        Assert.Same(low.AudioClip, Sources.Single().Clip);
    }

    [Fact]
    public void Tracks_play_in_order_or_are_shuffled_again_in_each_round()
    {
        AudioClipModel[] clips = [Clip(0.04), Clip(0.04), Clip(0.04)];
        Add([], [new MusicPlaylist("InOrder", clips), new MusicPlaylist("Mixed", clips) { ShuffleClips = true }]);
        Assert.Equal([0, 1, 2, 0, 1, 2], Played("InOrder", 6));
        var mixed = Played("Mixed", 30);
        for (int round = 0; round < mixed.Count; round += 3)
        {
            // A round is three entries in a row and must hold each track once, in whatever order.
            Assert.Equal([0, 1, 2], mixed.Skip(round).Take(3).Order());
            // Compares each place with the same place one round earlier. After 0, 1, 2 only 1, 2,
            // 0 or 2, 0, 1 may follow. The first round has nothing to be compared with.
            if (round > 0)
                for (int i = round; i < round + 3; i++) Assert.NotEqual(mixed[i - 3], mixed[i]);
        }

        // Notes the index of the clip in the source, then steps to the next track. At 60 frames
        // per second two frames take 33 ms and three take 50 ms, so a track of 40 ms is seen
        // exactly once.
        List<int> Played(string playlist, int count)
        {
            PlayPlaylist(playlist);
            var pieces = new List<int>();
            for (int i = 0; i < count; i++)
            {
                pieces.Add(Array.FindIndex(clips, c => c.AudioClip == Sources.Single().Clip));
                // One track lasts just under three frames.
                _game.Step(3);
            }
            StopCurrentMusicPlaylist();
            return pieces;
        }
    }

    [Fact]
    public void A_playlist_waits_for_tracks_that_are_still_being_created()
    {
        var piece = new AudioClipModel();
        // Neither model has a clip yet. The first never gets one, so the playlist must pass over
        // it and start the second as soon as that is ready.
        Add([], [new MusicPlaylist("Menu", new AudioClipModel(), piece)]);
        PlayPlaylist("Menu");
        _game.Step(10);
        piece.AudioClip = Clip(1).AudioClip;
        _game.Step(3);
        Assert.Same(piece.AudioClip, Sources.Single().Clip);
        Assert.True(Sources.Single().IsPlaying);
    }

    [Fact]
    public void The_end_of_a_track_does_not_skip_a_track_of_the_next_playlist()
    {
        AudioClipModel first = Clip(0.2), second = Clip(0.2), third = Clip(0.2);
        Add([], [new MusicPlaylist("A", first), new MusicPlaylist("B", second, third)]);
        PlayPlaylist("A");
        _game.StepSeconds(0.1);
        // Playlist A would have ended at 0.2 seconds. At 0.25 that moment has passed and B must
        // still play its first track, which ends at 0.3; at 0.35 the third clip is on.
        PlayPlaylist("B");
        _game.StepSeconds(0.15);
        Assert.Same(second.AudioClip, Sources.Single().Clip);
        _game.StepSeconds(0.1);
        Assert.Same(third.AudioClip, Sources.Single().Clip);
        Assert.Equal((0, 1), (GetPlayingSounds("A"), GetPlayingSounds("B")));
    }

    [Fact]
    public void Playing_sixty_sounds_per_second_for_a_minute_reuses_the_same_sources()
    {
        Add(new SoundModel("Click", Clip(0.1)));
        int most = 0;
        for (int frame = 0; frame < 3600; frame++)
        {
            PlaySound("Click");
            if (frame % 3 == 0) StopLastSound("Click");
            _game.Step();
            // Counted after one second, when sounds start and end at a steady rate. The same
            // number at the end of the minute shows that finished sources are used again.
            if (frame == 60) most = Sources.Count();
        }
        Assert.InRange(most, 2, 12);
        Assert.Equal(most, Sources.Count());
        _game.StepSeconds(0.2);
        Assert.Equal(0, GetPlayingSounds("Click"));
        // Idle sources remain on the node but must let go of their clips.
        Assert.All(Sources, s => Assert.Null(s.Clip));
    }

    /// <summary>
    /// Searched anew on each use, so it shows the sources as they are at that moment.
    /// </summary>
    private IEnumerable<SoundSource> Sources => _game.Find("MixerController").Components.OfType<SoundSource>();

    /// <summary>
    /// A silent clip with 8000 samples per second: 0.5 seconds give 4000 samples, and a fraction of
    /// a sample is cut off.
    /// </summary>
    private static AudioClipModel Clip(double seconds) => new() { AudioClip = Engine.Clip.Create(new float[(int)(seconds * 8000)], 8000) };

    private static void Add(params SoundModel[] sounds) => Add(sounds, []);

    private static void Add(SoundModel[] sounds, MusicPlaylist[] playlists) =>
        AddSettings(new SoundEngineSettingsScriptable { SoundsModels = sounds, Playlists = playlists });
}
