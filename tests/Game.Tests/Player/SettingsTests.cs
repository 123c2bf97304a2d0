/*
 * Checks what a player's settings start with and what is remembered, using a NewPlayer whose saved
 * data outlives a restart of the app.
 */
namespace Twinsight.Game.Tests;

public sealed class SettingsTests : IDisposable
{
    private readonly RestartableApp _starts = new();
    private readonly NewPlayer _player = new();

    public void Dispose() => _starts.Dispose();

    [Fact]
    public void Sound_that_was_turned_off_stays_off_after_a_restart()
    {
        var settings = _player.Settings();
        var told = new List<bool>();
        settings.OnChangeSound += told.Add;
        settings.Sound = false;
        settings.Sound = false;
        settings.Music = false;
        // Three assignments, but exactly two calls.
        Assert.Equal([false, false], told);

        _starts.Restart();
        var again = _player.Settings();
        // Creating the settings must be enough to pass the saved values on to PlaybackController.
        Assert.Equal((true, true), (PlaybackController.SoundMute, PlaybackController.MusicMute));
        again.Sound = again.Music = true;
        Assert.Equal((false, false), (PlaybackController.SoundMute, PlaybackController.MusicMute));
    }

    /// <summary>
    /// Versions compare number by number: 3.10.0 is later than 3.6.0, though as text it would sort
    /// before it. MusicForOldPlayers applies below 3.6.0.
    /// </summary>
    [Theory]
    [InlineData("3.5.9", true)]
    [InlineData("3.6.0", false)]
    [InlineData("3.10.0", false)]
    public void The_default_for_music_depends_on_the_first_installed_version(string firstVersion, bool isHeard)
    {
        _player.Data.SetString("FirstInstallVersion", firstVersion);
        var settings = _player.Settings(new GameGlobalSettings { MusicForOldPlayers = true, MusicForNewPlayers = false });
        Assert.Equal(isHeard, settings.Music);
        // The player's own choice overrides the default.
        settings.Music = !isHeard;
        Assert.Equal(!isHeard, settings.Music);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void A_player_with_earlier_sessions_but_without_a_saved_version_is_an_old_player(int sessions, bool isNew)
    {
        _player.Counter.SetSingle(Counters.SessionCount, sessions);
        _player.Version.Initialize();
        // Initialize has saved its decision by now, so a later count of 9 must not turn a new
        // player into an old one.
        _player.Counter.SetSingle(Counters.SessionCount, 9);
        Assert.Equal(isNew ? ApplicationUtils.Version : "0.0.0", new NewPlayer().Version.FirstInstallVersion);
        Assert.Equal(isNew, new NewPlayer().Version.IsFirstInstallVersionEqualOrHigher_2_4_0_android);
    }
}
