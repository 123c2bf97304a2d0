/*
 * Builds a reward chest from stacked pictures and animates its opening, with sparks around it.
 * CoinsBoxView.Put creates the parts and the sparks, OnEnable puts the chest into its closed
 * state, and PlayOpen runs the opening and starts the sparks below its node. The sparks run on
 * their own timers, so the callback of PlayOpen waits for the chest alone.
 */
namespace Twinsight.Game;

/// <summary>A chest that shakes, opens and shows its coins.</summary>
public sealed class CoinsBoxView : Component
{
    private const string ChestOpen = "ChestOpen";

    private static readonly Vector2[] Stars = [new(-0.52f, 0.3f), new(0.5f, 0.42f), new(-0.3f, 0.56f), new(0.56f, 0.02f)];

    private readonly Node _lid, _openLid, _coins;

    private CoinsBoxView(Node lid, Node openLid, Node coins) => (_lid, _openLid, _coins) = (lid, openLid, coins);

    public static CoinsBoxView Put(Node parent, float size)
    {
        var node = new Node("Chest", parent) { Size = new Vector2(size) };
        // The parts are added from back to front: the coins stand before the open lid and behind
        // the chest's front, so they seem to rise out of it.
        var openLid = PutPart("chest-lid-open", 0.58f);
        var coins = PutPart("chest-coins", 0.5f);
        PutPart("chest-front", 0);
        var lid = PutPart("chest-lid", 0.55f);
        foreach (var place in Stars) ShiningStarAnimation.Put(node, place * size);
        return node.Add(new CoinsBoxView(lid, openLid, coins));

        // Each part opens around its hinge, whose position is measured from the lower edge.
        Node PutPart(string name, float hinge)
        {
            var part = Pictures.Icon(node, name, size).Node;
            part.Anchor = part.Pivot = new Vector2(0.5f, hinge);
            return part;
        }
    }

    protected override void OnEnable()
    {
        _lid.Scale = Vector2.One;
        // A height of 0 hides these parts while they stay active, so that PlayOpen can unfold them
        // from their hinges.
        _openLid.Scale = new Vector2(1, 0);
        _coins.Scale = new Vector2(0.6f, 0);
    }

    /// <param name="onComplete">Called when the coins are visible. The stars may appear later.</param>
    public void PlayOpen(Action? onComplete)
    {
        PlaybackController.PlaySound(ChestOpen);
        // The closed lid folds away before the open one unfolds. The coins start with the open lid
        // but take longer, so onComplete comes after 0.4 + 0.15 + 0.45 = 1 s.
        new Sequence(this)
            .Append(Node.PunchRotation(5, 0.4))
            .Append(_lid.ScaleTo(new Vector2(1, 0), 0.15).Ease(Easing.InQuad))
            .Append(_openLid.ScaleTo(1, 0.3).Ease(Easing.OutBack)).Join(_coins.ScaleTo(1, 0.45).Ease(Easing.OutBack))
            .InRealTime().OnEnd(() => onComplete?.Invoke());
        foreach (var star in Node.AllBelow<ShiningStarAnimation>()) star.StartAnimation();
    }
}

/// <summary>A spark that appears a moment after the start of its animation, and then twinkles endlessly.</summary>
public sealed class ShiningStarAnimation : Component
{
    private const float Delay = 0.5f, Seconds = 0.5f, Punch = 0.5f, PunchSeconds = 1;

    public static ShiningStarAnimation Put(Node parent, Vector2 place)
    {
        var star = Pictures.Icon(parent, "spark", 0.19f * parent.Width, Tone.Honey).Node;
        (star.Offset, star.Scale) = (place, Vector2.Zero);
        return star.Add(new ShiningStarAnimation());
    }

    public void StartAnimation()
    {
        // Both tweens share this delay of 0.5 to 1.5 s, so a spark turns while it grows, and the
        // sparks appear at different moments.
        float delay = Delay + App.Current.Random.NextSingle();
        Node.RotationTo(App.Current.Random.Next(-30, 30), Seconds).After(delay).InRealTime();
        Node.ScaleTo(1, Seconds).Ease(Easing.OutBack).After(delay).InRealTime()
            .OnEnd(() => Node.PunchScale(new Vector2(Punch), PunchSeconds, vibrations: 0).Ease(Easing.Linear).Loop().InRealTime());
    }
}
