namespace Twinsight.Gallery;

/// <summary>The marks over a level's pictures, repeated in a loop: a find, a miss, a hint, and the flash after a win.</summary>
internal static class MarksPage
{
    private const float Again = 2.6f;

    [GalleryPage("marks", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        var body = Body(page);
        PutMark(body, 0, "Found", node => Show(node, state: true));
        PutMark(body, 1, "Miss", node => Show(node, state: false));
        PutMark(body, 2, "Hint", node => HintItem.Blueprint.Create(node));
        PutMark(body, 3, "Won", node =>
        {
            var mark = Show(node, state: true);
            Tween.Call(0.6, () => mark?.StartWinAnimation(0.5f), node);
        });
    }

    private static void PutMark(Node body, int index, string name, Action<Node> show)
    {
        float left = 40 + index % 2 * 482, top = 30 + index / 2 * 362;
        var print = Print.Put(body, DemoPictures.Level()).At(left, top, 462, 306);
        Note(body, name, left, top + 318, 462);
        // The place of the tree in the picture. A level's picture is 1600 pixels wide, and a mark's unit is 100 of them.
        var place = new Node("Place", print.Content) { Offset = new Vector2(146, -12), Scale = new Vector2(100 * 462 / 1600f) };
        Play();
        void Play()
        {
            while (place.Children.Count > 0) place.Children[^1].DestroyNow();
            show(place);
            Tween.Call(Again, Play, place);
        }
    }

    private static ClickItem? Show(Node place, bool state)
    {
        var mark = ClickItem.Blueprint.Create(place).Get<ClickItem>();
        mark?.CreateMark(state, useAnimation: true);
        return mark;
    }
}
