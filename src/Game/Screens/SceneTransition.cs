namespace Twinsight.Game;

/// <summary>Decides what is shown from the moment a scene is left until the next scene is visible.</summary>
/// <remarks>
/// The opening animation covers the first scenes of a new player. Otherwise a print of the next level flies ahead while the rest of the old screen fades.
/// Without a print, the old screen stays until the next scene is visible. Only a menu that doesn't follow a level starts from the plain background.
/// </remarks>
public static class SceneTransition
{
    /// <summary>Prepares the change to another scene. Call this while all nodes of the old scene still exist.</summary>
    /// <param name="hasLevel">Whether a level is played in the old scene.</param>
    /// <param name="next">The level that is opened next; null for any other scene.</param>
    public static void PrepareChange(Node scene, bool hasLevel, LevelReader reader, Level? next)
    {
        if (FirstLevelTransition.Current is { } transition)
        {
            // The opening would otherwise go on waiting for a level.
            if (next == null) transition.FadeOut();
            return;
        }
        if (next != null && FlyingPrint.Current == null) ShowNextPrint(reader, next);
        if (FlyingPrint.Current == null) Afterimage.Show(isHeld: next != null || hasLevel || Afterimage.IsHeld);
        // In a covered window nothing is visible that could fade.
        else if (!scene.AllBelow<ScreenCover>().Exists(static cover => cover.HidesWindow)) Afterimage.Show();
    }

    /// <summary>Removes the old screen when the next scene is visible. A scene with a level is visible as soon as the level is.</summary>
    /// <remarks>The first frame takes long, so the fade starts two frames later to avoid a jump.</remarks>
    public static void RemoveOldScreen() => Afterimage.FadeOut(frames: 2);

    /// <summary>Fades in the first window of a scene, or shows it at once if the old screen still covers it.</summary>
    public static void Open(ScreenCover cover, float seconds, Action? then = null) => cover.RevealWindow(Afterimage.IsHeld ? 0 : seconds, then);

    /// <summary>Keeps the old screen until the print of the next level is painted, then fades to the print.</summary>
    private static void ShowNextPrint(LevelReader reader, Level level)
    {
        if (!reader.TryDrawPrint(level, (picture, _) => Show(picture), static () => Afterimage.FadeOut())) Show(PicturePlaceholder.Paint());

        void Show(Texture picture)
        {
            // The level may have opened before its print was painted.
            using (picture)
                if (FlyingPrint.Current == null && reader.IsStarting(level)) FlyingPrint.ShowInMiddle(picture);
            Afterimage.FadeOut();
        }
    }
}
