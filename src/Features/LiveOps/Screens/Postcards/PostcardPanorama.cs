namespace Twinsight.LiveOps;

/// <summary>All cards of an event side by side: together they are one picture.</summary>
internal sealed class PostcardPanorama : Component
{
    private const float JoinSeconds = 0.9f, PanSeconds = 7, Gap = 26;

    private readonly Node _cards;
    private Tween? _pan;
    private float _gap;

    private PostcardPanorama(Node cards) => _cards = cards;

    private static float Frame => Measures.Of(12, phone: 9);

    public static PostcardPanorama Put(Node parent, IEnumerable<Picture?> pictures)
    {
        var node = new Node("Panorama", parent);
        PostcardStageView.PutPaper(node, Measures.Of(24, phone: 18));
        var inside = new Node("Inside", node).Stretch(Frame, Frame, Frame, Frame);
        inside.Add(new Mask { Radius = Measures.Of(14, phone: 11) });
        // Words may run from right to left, a journey does not.
        inside.Add(new LocalizedRectNode());
        var cards = new Node("Cards", inside);
        foreach (var picture in pictures) new Node("Card", cards).Add(new Image(picture) { Fit = PictureFit.Cover, CatchesInput = false });
        return node.Add(new PostcardPanorama(cards));
    }

    /// <summary>Takes the room that there is; where that is too narrow, one looks along the picture.</summary>
    /// <param name="least">The height that it has at least.</param>
    /// <param name="most">And at most.</param>
    public void Stand(float width, float least, float most)
    {
        int count = _cards.Children.Count;
        float side = Math.Clamp(width / count, least, most), free = Math.Max(0, count * side - width) / 2;
        Node.Size = new Vector2(Math.Min(width, count * side), side) + new Vector2(2 * Frame);
        // A hair more, or the light shows where two of them meet.
        foreach (var one in _cards.Children) one.Size = new Vector2(side + 1);
        Close(_gap);
        _pan?.Stop();
        _cards.Offset = new Vector2(free, 0);
        if (free > 0) _pan = _cards.OffsetXTo(-free, PanSeconds).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack).InRealTime();
    }

    /// <summary>Lets the cards come together.</summary>
    public void Join()
    {
        Node.Scale = new Vector2(0.7f);
        Node.ScaleTo(1, JoinSeconds).Ease(Easing.OutBack).InRealTime();
        Close(Gap);
        Tween.Value(Gap, 0, JoinSeconds, Close, this).Ease(Easing.InOutCubic).InRealTime();
    }

    private void Close(float gap)
    {
        _gap = gap;
        for (int i = 0; i < _cards.Children.Count; i++)
            _cards.Children[i].Offset = new Vector2((i - (_cards.Children.Count - 1) / 2f) * (_cards.Children[i].Width - 1 + gap), 0);
    }
}
