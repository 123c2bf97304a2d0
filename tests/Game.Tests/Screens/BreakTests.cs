/*
 * Runs the game on a GameStage and looks at it before, during and after an ad break. A test opens
 * a level with Play, lets seconds pass and finds a difference, which may start a break. GoTo then
 * moves forward to a chosen Step, Finish waits for the end, and CanPlay shows that the level
 * reacts again. The stage is the state that these helpers share.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests breaks, the ads inside a level: when they come, and that the level continues unchanged afterwards.</summary>
public sealed class BreakTests : IDisposable
{
    private readonly GameStage _stage = new() { InterstitialPause = 0 };

    /// <summary>
    /// The order is the order in time: GoTo compares steps with &gt;=, and the tests walk through
    /// them by ascending value.
    /// </summary>
    public enum Step { Waits, Covers, Shows, Uncovers }

    /// <summary>
    /// The switch in the test of interruptions handles LoseFocus as its default case, so a further
    /// incident would run as a loss of focus until it has its own case.
    /// </summary>
    public enum Incident { Leave, Restart, LoseFocus }

    private float Played => _stage.Get<TimerManager>().Get(GameController.SecondsTimer)!.ActualDelay; // the timer exists while a level is open

    /// <summary>
    /// An open ad counts by itself, so a break is over only when the input is enabled again and no
    /// ad is shown.
    /// </summary>
    private bool IsBreak => !_stage.Game.App.Input.Enabled || _stage.Get<AdvertiseManager>().IsInterstitialShown;

    public void Dispose() => _stage.Dispose();

    public static TheoryData<Step, Incident> Incidents()
    {
        var all = new TheoryData<Step, Incident>();
        foreach (var step in Enum.GetValues<Step>())
            foreach (var incident in Enum.GetValues<Incident>()) all.Add(step, incident);
        return all;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_find_after_some_time_starts_a_break_during_which_the_level_is_paused(int emotions)
    {
        Play(emotions);
        _stage.TapDifference();
        Assert.False(IsBreak);
        _stage.Game.StepSeconds(5);
        _stage.TapDifference();
        float played = Played;
        foreach (var step in Enum.GetValues<Step>())
        {
            GoTo(step);
            // The music is muted only while the ad is open, not while the cover comes and goes.
            Assert.Equal((true, step == Step.Shows), (IsBreak, PlaybackController.MusicMute));
        }
        Finish();
        // A part without a Group has no alpha of its own and counts as fully opaque.
        Assert.All(_stage.All<GameScreenInterAnimation>().Single().Node.Parent!.Children, static part => Assert.Equal(1, part.Get<Group>()?.Alpha ?? 1));
        Assert.Equal((false, 2), (PlaybackController.MusicMute, _stage.Get<GameModeController>().FindedObj));
        // The level's clock stood still in the break; the tolerance leaves room for the frames
        // that Finish runs after it.
        Assert.Equal(played, Played, 0.1f);
        Assert.DoesNotContain("hidden", _stage.Panels.Banners[^1]);

        // The next break comes only after the same time has passed again.
        _stage.TapDifference();
        Assert.False(IsBreak);
        Assert.True(Played > played);
    }

    [Fact]
    public void The_music_of_the_level_continues_after_a_break()
    {
        Play();
        var piece = new AudioClipModel { AudioClip = Clip.Create(new float[800_000], 8000) };
        PlaybackController.AddSettings(new SoundEngineSettingsScriptable { Playlists = [new MusicPlaylist(nameof(EMusicType.GameMusic), piece)] });
        PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic));
        _stage.Game.StepSeconds(5);
        _stage.TapDifference();
        GoTo(Step.Uncovers);
        Finish();
        // One playing sound means that the piece was neither stopped by the break nor started
        // again beside itself.
        Assert.Equal((1, false), (PlaybackController.GetPlayingSounds(nameof(EMusicType.GameMusic)), PlaybackController.MusicMute));
    }

    [Fact]
    public void No_break_comes_after_a_hint_or_near_the_end_of_a_level()
    {
        Play();
        _stage.Game.StepSeconds(5);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        var hinted = _stage.Game.App.Root.AllBelow<HintItem>()[0].Node.Position;
        // Counts the visible images before the hinted one, which gives its index: if the third
        // image matches, the index is 2.
        int index = _stage.Get<GameController>().SceneImages.Where(image => image.Node.ActiveInTree)
            .TakeWhile(image => DifferenceMiddle.Of(image) != hinted).Count();
        // Six seconds have passed, so it is the hint and not the delay that prevents the break.
        // The next find starts it.
        _stage.TapDifference(index);
        Assert.False(IsBreak);
        _stage.TapDifference();
        Assert.True(IsBreak);
        GoTo(Step.Uncovers);
        Finish();
        _stage.TapDifference();
        _stage.TapDifference();
        _stage.Game.StepSeconds(6);
        // This is the fifth find, as many as game_diffcount has, and the delay of five seconds is
        // over again.
        _stage.TapDifference();
        Assert.False(IsBreak);
    }

    [Theory]
    [InlineData("gsinter_state", 0)]
    [InlineData("gsinter_min_solved", 2)]
    [InlineData("timer_seconds", 120)]
    public void No_break_comes_where_the_configuration_forbids_it(string rule, int value)
    {
        // Set before Play, which uses ??= for gsinter_state and so keeps a 0 given here.
        _stage.Config[rule] = value;
        Play();
        _stage.Game.StepSeconds(6);
        _stage.TapDifference();
        Assert.False(IsBreak);
    }

    [Fact]
    public void If_the_ad_of_a_break_cannot_be_shown_the_level_continues_at_once()
    {
        Play();
        _stage.Game.StepSeconds(5);
        _stage.TapDifference();
        // The break has begun, but its ad isn't open yet. A rewarded ad seen just now prevents it,
        // so the break must end without CloseAd.
        _stage.Get<AdvertiseManager>().SetLastRewardedTime(DateHelper.Now);
        _stage.Game.StepUntil(() => !IsBreak);
        _stage.Game.StepSeconds(1);
        Assert.True(CanPlay());
    }

    [Fact]
    public void The_animals_of_the_breaks_take_turns_and_the_first_follows_the_last()
    {
        Play();
        var cover = _stage.Game.App.Root.GetBelow<GameScreenInterAnimation>()!; // a level is open
        // The saved number may be too large, if another version had more animals.
        _stage.Game.App.Preferences.SetText("twinsight_glinter_emotion", $"{BreakAnimals.Count + 3}");
        var seen = new List<string>();
        // One round more than there are animals: with four of them the fifth round brings the fox
        // again.
        for (int i = 0; i <= BreakAnimals.Count; i++)
        {
            bool isCovered = false;
            cover.HideUi(() => isCovered = true, showEmotions: true);
            _stage.Game.StepSeconds(0.5);
            seen.Add(Assert.Single(cover.Node.AllBelow<BaseEmotionAnimator>()).Node.Name);
            _stage.Game.StepUntil(() => isCovered);
        }
        Assert.Equal(["break/fox", "break/badger", "break/mole", "break/koala", "break/fox"], seen);
    }

    [Theory]
    [MemberData(nameof(Incidents))]
    public void The_game_works_as_before_after_a_break_was_interrupted(Step step, Incident incident)
    {
        Play();
        _stage.Game.StepSeconds(5);
        int coins = _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);
        _stage.TapDifference();
        GoTo(step);
        switch (incident)
        {
            case Incident.Leave:
                // The player comes back after an hour, and is in the menu.
                _stage.Game.StayInBackground(3600);
                _stage.Game.StepSeconds(2);
                Assert.Equal("MainScreenLibrary", _stage.Screen);
                _stage.Panels.CloseAd(true);
                _stage.Game.StepSeconds(2);
                Assert.Equal((true, false), (_stage.Game.App.Input.Enabled, PlaybackController.MusicMute));
                _stage.OpenLevel();
                break;
            case Incident.Restart:
                // The game restarts in the middle of the break, so the find must already be saved
                // for the count of 1 below.
                _stage.Start();
                _stage.OpenLevel();
                break;
            default:
                _stage.Game.StayInBackground(2);
                // At Uncovers the ad is already closed, and a second GoTo would wait for one that
                // doesn't come.
                if (step != Step.Uncovers) GoTo(Step.Uncovers);
                Finish();
                break;
        }
        Assert.Equal((1, coins), (_stage.Get<GameModeController>().FindedObj, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins)));
        Assert.True(CanPlay());
    }

    /// <summary>Opens a level with breaks after five seconds, for a player who has won a level before.</summary>
    private void Play(int emotions = 1)
    {
        _stage.Config["game_diffcount"] = 5;
        _stage.Config["gsinter_state"] ??= 1;
        _stage.Config["gsinter_delay"] = 5;
        _stage.Config["gsinter_emotions"] = emotions;
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<EventsCounter>().SetSingle(Counters.LevelCompleteCount, 1);
        _stage.OpenLevel();
    }

    /// <summary>
    /// Needs a break that has begun, and leads only forward. Waits returns at once; Uncovers closes
    /// the ad and runs just three frames, so that the cover is still leaving.
    /// </summary>
    private void GoTo(Step step)
    {
        var cover = _stage.Game.App.Root.GetBelow<GameScreenInterAnimation>()!; // a level is open
        if (step >= Step.Covers) _stage.Game.StepUntil(() => cover.Node.Children.Any(part => part.Active));
        if (step >= Step.Shows) _stage.Game.StepUntil(() => _stage.Get<AdvertiseManager>().IsInterstitialShown);
        if (step < Step.Uncovers) return;
        _stage.Panels.CloseAd(true);
        _stage.Game.Step(3);
    }

    /// <summary>
    /// Doesn't close an ad, so GoTo(Uncovers) has to come first if one opens.
    /// </summary>
    private void Finish()
    {
        _stage.Game.StepUntil(() => !IsBreak);
        _stage.Game.Step(2);
    }

    /// <summary>Returns whether the time runs, the music plays, taps count, and Escape leads to the menu.</summary>
    private bool CanPlay()
    {
        // This check changes the game: it finds one more difference and leaves the level, so it
        // comes last. The time is compared before Escape, because the timer needs an open level.
        float played = Played;
        int found = _stage.Get<GameModeController>().FindedObj;
        _stage.TapDifference();
        bool isPlayed = Played > played && !PlaybackController.MusicMute && _stage.Get<GameModeController>().FindedObj == found + 1;
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(2);
        return isPlayed && _stage.Screen == "MainScreenLibrary";
    }
}
