namespace Twinsight.Game.Pictavo;

/// <summary>Fades pictures in like ink on paper, the dark parts first.</summary>
internal static class InkFade
{
    /// <param name="from">The visible part at the start, from 0 to 1.</param>
    public static void FadeIn(Sprite sprite, double seconds, float from = 0)
    {
        var ink = sprite.Material = new Material { Reveal = from };
        Tween.Value(from, 1, seconds, shown => ink.Reveal = shown, sprite).OnEnd(() =>
        {
            sprite.Material = null;
            ink.Dispose();
        });
    }
}

/// <summary>Fades in the background of a picture.</summary>
public sealed class BackAnimationFX : Component
{
    private const double Seconds = 5;

    // Nothing in a light picture is darker than this, so a fade from 0 would show blank paper for a while.
    private const float InitialReveal = 0.45f;

    // Started in OnCreate, because one frame later the whole background would flash up first.
    protected override void OnCreate()
    {
        foreach (var sprite in Node.AllBelow<Sprite>()) InkFade.FadeIn(sprite, Seconds, InitialReveal);
    }
}

/// <summary>The line drawing of a group of pieces, visible while the group is being placed.</summary>
public sealed class LineAnimationFX : Component
{
    private const double ShowSeconds = 3, HideSeconds = 1;

    private List<Sprite> _lines = [];

    public void SubscribeToGroup(PieceGroup own, PieceEvents events)
    {
        events.GroupShown += group =>
        {
            if (group == own) Show();
        };
        events.GroupHidden += group =>
        {
            if (group == own) Hide();
        };
    }

    protected override void OnCreate()
    {
        _lines = Node.AllBelow<Sprite>(inactive: true);
        foreach (var line in _lines) line.Enabled = false;
    }

    private void Show()
    {
        foreach (var line in _lines)
        {
            line.Enabled = true;
            InkFade.FadeIn(line, ShowSeconds);
        }
    }

    private void Hide()
    {
        foreach (var line in _lines) line.AlphaTo(0, HideSeconds).OnEnd(() => line.Enabled = false);
    }
}
