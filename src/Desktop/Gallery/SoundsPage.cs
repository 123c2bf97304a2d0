using static Twinsight.Gallery.PageHelpers;

namespace Twinsight.Desktop;

/// <summary>Lists all sounds and pieces of music, to play them one by one.</summary>
internal static class SoundsPage
{
    private const float Left = 24, Gap = 8, Width = 976;

    [GalleryPage("sounds", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page = Body(page);
        var sounds = GameSounds.Start();
        PlaybackController.AddSettings(sounds.Settings);

        Heading(page, "Effects", Left, 14);
        Fill(page, sounds, [.. sounds.Clips.Where(c => !c.IsMusic)], columns: 7, 46, 41);
        // Register each piece of music as a sound too, so that it can be played without its playlist.
        var pieces = sounds.Clips.Where(c => c.IsMusic).OrderBy(c => c.File, StringComparer.Ordinal).ToArray();
        PlaybackController.AddSettings(new SoundEngineSettingsDynamic([.. pieces.Select(p => new SoundModel(p.Name, sounds.ModelOf(p)))], [], 0));
        Heading(page, "Music", Left, 446);
        Fill(page, sounds, pieces, columns: 2, 478, 62);
    }

    private static void Fill(Node page, GameSounds sounds, Workshop.Sound.ClipScore[] clips, int columns, float top, float height)
    {
        float width = (Width - (columns - 1) * Gap) / columns;
        for (int i = 0; i < clips.Length; i++)
            SoundCell.Put(page, sounds, clips[i], Left + i % columns * (width + Gap), top + i / columns * (height + Gap), width, height);
    }
}
