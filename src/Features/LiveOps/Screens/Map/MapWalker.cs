namespace Twinsight.LiveOps;

/// <summary>The figure that represents the player on the path. It stands on the current level and hops to the next one.</summary>
internal sealed class MapWalker(Node body) : Component
{
    private const float HopSeconds = 0.55f, HopHeight = 70, WaitSeconds = 0.6f, LandSeconds = 0.07f;

    private Sequence? _hop;
    private Node? _goal;

    // If a level is further to the left than this, the walker stands on its right half, to stay visible on narrow screens.
    private const float FarLeft = -90;

    /// <summary>The area that the walker covers, or will cover after the next hop.</summary>
    public Box CoveredArea
    {
        get
        {
            var ahead = _goal == null ? Vector2.Zero : GetPositionOn(_goal) - Node.Offset;
            return new Box(Node.LocalPosition + ahead - new Vector2(body.Width / 2, 0), body.Size);
        }
    }

    /// <param name="level">The level on which the walker starts. The walker is drawn above all levels.</param>
    public static MapWalker Put(Node level, Picture picture)
    {
        float height = Measures.Of(64, phone: 54);
        var node = new Node("Walker", level.Parent) { Anchor = new Vector2(0.5f, 1), Offset = GetPositionOn(level) };
        var body = new Node("Body", node) { Pivot = new Vector2(0.5f, 0), Size = new Vector2(height * picture.Size.X / picture.Size.Y, height) };
        body.Add(new Image(picture) { CatchesInput = false });
        return node.Add(new MapWalker(body));
    }

    public void GoTo(Node level, bool isAnimated)
    {
        _hop?.Complete();
        _goal = level;
        var to = GetPositionOn(level);
        if (!isAnimated || to == Node.Offset)
        {
            Node.Offset = to;
            FaceLevel(level);
            return;
        }
        SetFacing(isRight: to.X > Node.Offset.X);
        _hop = new Sequence(this);
        _hop.Append(body.OffsetYTo(HopHeight, HopSeconds / 2).Ease(Easing.OutQuad));
        _hop.Join(Node.OffsetTo(to, HopSeconds).Ease(Easing.Linear));
        _hop.Insert(HopSeconds / 2, body.OffsetYTo(0, HopSeconds / 2).Ease(Easing.InQuad));
        _hop.Append(body.ScaleTo(body.Scale * new Vector2(1.08f, 0.84f), LandSeconds).Ease(Easing.OutQuad));
        _hop.Append(body.ScaleTo(body.Scale, LandSeconds * 2).Ease(Easing.OutBack));
        _hop.InRealTime().OnEnd(() =>
        {
            _hop = null;
            FaceLevel(level);
        });
    }

    /// <summary>Lets the walker hop from one level to another after a short pause.</summary>
    public void HopAfterPause(Node from, Node level)
    {
        GoTo(from, isAnimated: false);
        _goal = level;
        Tween.Call(WaitSeconds, () => GoTo(level, isAnimated: true), this).InRealTime();
    }

    /// <summary>Returns a position at the lower left of a level, where its number and medal stay readable.</summary>
    private static Vector2 GetPositionOn(Node level)
    {
        var place = Measures.Of(new Vector2(-68, -36), phone: new Vector2(-55, -30));
        return level.Offset + (level.Offset.X < FarLeft ? place with { X = -place.X } : place);
    }

    private void FaceLevel(Node level) => SetFacing(isRight: level.Offset.X < FarLeft);

    // In its picture, the walker looks to the left.
    private void SetFacing(bool isRight) => body.Scale = new Vector2(isRight ? -1 : 1, 1);
}
