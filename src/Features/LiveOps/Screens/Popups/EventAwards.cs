namespace Twinsight.LiveOps;

/// <summary>Creates the pictures of an event's awards at the top of a popup.</summary>
internal static class EventAwards
{
    /// <summary>Adds a medal, or the event's icon, in a round frame.</summary>
    /// <param name="ring">The width of the frame.</param>
    /// <param name="ground">The background behind the picture; null uses <paramref name="disc"/>.</param>
    public static Node PutMedallion(Node place, Picture? picture, float size, float ring, float inner, Tone disc, Gradient? ground = null)
    {
        var node = new Node("Medallion", place) { Size = new Vector2(size) };
        node.Add(new Plate { Radius = Plate.Pill }).In(Tone.Surface);
        var inside = new Node("Disc", node).Stretch(ring, ring, ring, ring);
        var plate = inside.Add(new Plate { Radius = Plate.Pill, Fill = ground });
        if (ground == null) plate.In(disc);
        new Node("Picture", inside) { Size = new Vector2(inner) }.Add(new Image(picture) { Fit = PictureFit.Inside });
        return node;
    }

    /// <summary>Adds a slightly tilted postcard.</summary>
    /// <param name="frame">The frame drawn over the picture; null for a plain white frame.</param>
    public static Node PutPostcard(Node place, Picture? picture, Picture? frame, float size, float angle)
    {
        var print = Print.Put(place, picture, size * 0.04f);
        (print.Node.Size, print.Node.Rotation) = (new Vector2(size), angle);
        if (frame != null) new Node("Frame", print.Node).Stretch().Add(new Image(frame));
        return print.Node;
    }

    /// <summary>Adds all postcards of an event side by side, where they form a single picture.</summary>
    public static void PutPanorama(Node place, IEnumerable<Picture?> pictures, float side)
    {
        float frame = Measures.Of(12, phone: 9);
        var node = new Node("Panorama", place);
        PostcardStageView.PutPaper(node, Measures.Of(24, phone: 18));
        var inside = new Node("Inside", node).Stretch(frame, frame, frame, frame);
        inside.Add(new Mask { Radius = Measures.Of(14, phone: 11) });
        // The picture must not be mirrored for right-to-left languages.
        inside.Add(new LocalizedRectNode());
        Picture?[] cards = [.. pictures];
        node.Size = new Vector2(cards.Length * side, side) + new Vector2(2 * frame);
        // The cards overlap slightly, so that no gap is visible between them.
        for (int i = 0; i < cards.Length; i++)
            new Node("Card", inside) { Size = new Vector2(side + 1), Offset = new Vector2((i - (cards.Length - 1) / 2f) * side, 0) }
                .Add(new Image(cards[i]) { Fit = PictureFit.Cover, CatchesInput = false });
    }

    /// <summary>Adds rays and confetti to a popup.</summary>
    public static void Celebrate(PopupBody popup, float radius)
    {
        Rays.PutLight(popup.Behind, radius);
        var confetti = Confetti.Put(popup.Screen);
        confetti.AvoidedNodes = [.. new[] { popup.Title?.Node, popup.Text?.Node }.OfType<Node>()];
    }
}
