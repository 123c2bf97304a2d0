namespace Twinsight.Desktop.Tests;

public sealed class GameSoundsTests
{
    [Fact]
    public void The_first_start_renders_the_sounds_and_the_next_one_reuses_them()
    {
        var folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            // Files left by another version of the game.
            var old = Directory.CreateDirectory(Path.Combine(folder, "sounds", "music", "GameMusic")).FullName + "/9-old-song.wav";
            File.WriteAllText(old, "");
            File.WriteAllText(Path.Combine(folder, "sounds", "rendered.txt"), "0 music/GameMusic/9-old-song.wav\n0 music/Lost/1-lost-song.wav\n");
            var made = PlayClick(folder);
            Assert.False(File.Exists(old));
            Assert.Equal(made, PlayClick(folder));
            // An empty file, as after a power cut during writing.
            File.WriteAllText(Path.Combine(folder, "sounds", "effects", "Click.wav"), "");
            PlayClick(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Theory]
    // The list of rendered sounds, or one of the sounds. A folder with the file's name makes writing fail.
    [InlineData("rendered.txt")]
    [InlineData("effects/ErrandStep.wav")]
    public void A_sound_file_that_cannot_be_written_does_not_affect_the_other_sounds(string refused)
    {
        var folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            Directory.CreateDirectory(Path.Combine(folder, "sounds", refused, "taken"));
            PlayClick(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void Every_level_starts_with_another_track_and_the_menu_keeps_its_own()
    {
        var folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            using var game = new Headless(dataFolder: folder);
            game.App.Scenes.Add(1, "Level", _ => { });
            var playlists = GameSounds.Start().Settings.Playlists;
            AudioClipModel[] level = playlists.Single(p => p.Id == "GameMusic").AudioClipModels,
                menu = playlists.Single(p => p.Id == "MenuMusic").AudioClipModels;
            var tune = menu[0];
            var pieces = level.ToHashSet();
            var heard = new List<AudioClipModel>();
            for (int i = 0; i < pieces.Count; i++)
            {
                heard.Add(level[0]);
                game.App.Scenes.Load(1);
                game.Step();
            }
            Assert.Equal(pieces, heard.ToHashSet());
            Assert.Same(tune, menu[0]);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Plays the click sound as soon as it is rendered, and returns the time when its file was written.</summary>
    private static DateTime PlayClick(string folder)
    {
        using var game = new Headless(dataFolder: folder);
        var sounds = GameSounds.Start();
        PlaybackController.AddSettings(sounds.Settings);
        Assert.Equal(["GameMusic", "MenuMusic"], sounds.Settings.Playlists.Select(p => p.Id).Order());
        Assert.All(sounds.Settings.Playlists, p => Assert.InRange(p.AudioClipModels.Length, 3, 9));

        var click = sounds.Clips.Single(c => c.Name == "Click");
        // The sounds are rendered on other threads while the game runs, which may take long on a busy computer.
        SpinWait.SpinUntil(() =>
        {
            bool areMade = !sounds.IsBusy;
            game.Step();
            return areMade || sounds.ModelOf(click).AudioClip != null;
        });
        bool isOver = false;
        PlaybackController.PlaySound("Click", onPlaySoundFinished: () => isOver = true);
        Assert.Equal(1, PlaybackController.GetPlayingSounds("Click"));
        game.StepUntil(() => isOver, 1);
        return File.GetLastWriteTimeUtc(sounds.FileOf(click));
    }
}
