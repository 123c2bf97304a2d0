namespace Twinsight.Game;

/// <summary>Decides what is seen from the moment in which a scene is left until the next one is there.</summary>
/// <remarks>
/// A new player's opening lies over his first scenes. Else a print flies ahead to where its level is seen next, and the rest of the old screen
/// fades. Where none flies, the old screen stays until then. Only a menu that follows no level comes out of the bare ground.
/// </remarks>
public static class BetweenScenes
{
    /// <summary>To be called while all of the old scene is still there.</summary>
    /// <param name="hasLevel">Whether a level is played in it.</param>
    /// <param name="next">The level that comes; null where another scene does.</param>
    public static void Leave(Node scene, bool hasLevel, LevelReader reader, Level? next)
    {
        if (Opening.Current is { } opening)
        {
            // It would go on waiting for one.
            if (next == null) opening.Leave();
            return;
        }
        if (next != null && FlyingPrint.Current == null) LetPrintAppear(reader, next);
        if (FlyingPrint.Current == null) Afterimage.Leave(isHeld: next != null || hasLevel || Afterimage.IsHeld);
        // Behind the print a closed curtain has left nothing that could fade.
        else if (!scene.AllBelow<Curtain>().Exists(static curtain => curtain.IsClosed)) Afterimage.Leave();
    }

    /// <summary>The next scene is there. That of a level is as soon as the level is seen.</summary>
    /// <remarks>Its first frame takes long, and nothing is to jump because of that.</remarks>
    public static void Arrive() => Afterimage.GiveWay(frames: 2);

    /// <summary>Lets the window appear with which a scene begins: out of the bare ground, unless the old screen still lies over it.</summary>
    public static void Open(Curtain curtain, float seconds, Action? then = null) => curtain.Open(Afterimage.IsHeld ? 0 : seconds, then);

    /// <summary>The old screen stays until the level's print is painted, and fades into that.</summary>
    private static void LetPrintAppear(LevelReader reader, Level level)
    {
        if (!reader.Paint(level, (picture, _) => Show(picture), static () => Afterimage.GiveWay())) Show(ComingPicture.Paint());

        void Show(Texture picture)
        {
            // The level itself may have been quicker.
            using (picture)
                if (FlyingPrint.Current == null && reader.IsAwaited(level)) FlyingPrint.Appear(picture);
            Afterimage.GiveWay();
        }
    }
}
