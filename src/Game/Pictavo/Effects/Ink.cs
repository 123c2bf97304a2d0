namespace Twinsight.Game.Pictavo;

/// <summary>Lets pictures appear like ink on paper, the dark parts first.</summary>
internal static class Ink
{
    /// <param name="from">How much of it is there at once, from 0 to 1.</param>
    public static void Appear(Sprite sprite, double seconds, float from = 0)
    {
        var ink = sprite.Material = new Material { Reveal = from };
        Tween.Value(from, 1, seconds, shown => ink.Reveal = shown, sprite).OnEnd(() =>
        {
            sprite.Material = null;
            ink.Dispose();
        });
    }
}

/// <summary>Lets the background of a picture appear.</summary>
public sealed class BackAnimationFX : Component
{
    private const double Seconds = 5;

    // Nothing in a light picture is so dark that it would come before this, and the paper would stay blank for a while.
    private const float Darkest = 0.45f;

    // Not a frame later, in which all of it would flash up.
    protected override void OnCreate()
    {
        foreach (var sprite in Node.AllBelow<Sprite>()) Ink.Appear(sprite, Seconds, Darkest);
    }
}

/// <summary>The line drawing of a group, which is seen as long as the group is being placed.</summary>
public sealed class LineAnimationFX : Component
{
    private const double ShowSeconds = 3, HideSeconds = 1;

    private List<Sprite> _lines = [];

    public void Follow(PieceGroup own, PieceEvents events)
    {
        events.ShowGroup += group =>
        {
            if (group == own) Show();
        };
        events.HideGroup += group =>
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
            Ink.Appear(line, ShowSeconds);
        }
    }

    private void Hide()
    {
        foreach (var line in _lines) line.AlphaTo(0, HideSeconds).OnEnd(() => line.Enabled = false);
    }
}
