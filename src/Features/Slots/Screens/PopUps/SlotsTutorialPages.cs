namespace Twinsight.Slots;

/// <summary>The pages of the tutorial. Each has a picture that works without words: what the player does, and what comes of it.</summary>
internal static class SlotsTutorialPages
{
    private const float PictureWidth = 444, PictureHeight = 268, Gap = 16;

    public static SlidedPages All => new()
    {
        Pages = [Page(1, "um_slots_tutorial_chips", PutChip), Page(2, "um_slots_tutorial_spin", PutSpin), Page(3, "um_slots_tutorial_medals", PutMedals)],
    };

    public static Vector2 Size => new(PictureWidth * Scale, PictureHeight * Scale + Measures.Of(66, phone: 90));

    private static float Scale => Measures.Of(1, phone: 287 / PictureWidth);

    private static SlidedPages.TutorialPage Page(int id, Words words, Action<Node> paint) => new(id, new Template($"Page {id}", page =>
    {
        var frame = new Node("Picture", page).Stretch().Inset(Edge.Top, 0, PictureHeight * Scale);
        frame.Add(new Mask { Radius = 22 });
        new Node("Ground", frame).Stretch().Add(new Plate { Fill = new Gradient(new(0xFF, 0xB4, 0xC2), new(0xF2, 0x7E, 0x98)), CatchesInput = false });
        // It is drawn in one size, and shown smaller on phones.
        var stage = new Node("Stage", frame) { Size = new Vector2(PictureWidth, PictureHeight), Scale = new Vector2(Scale) };
        Rays.Put(stage, 420, SKColors.White);
        paint(stage);
        Labels.Body(page, words).In(SlotsThemeKeyColor.slots_popup_desc).AtMiddle(PictureHeight * Scale + Gap, PictureWidth * Scale).Centred();
    }));

    /// <summary>A won picture gives a chip.</summary>
    private static void PutChip(Node stage)
    {
        var print = Print.Put(stage, App.Current.Resources.Load<SvgPicture>("levels/shared/hedgehog"));
        (print.Node.Anchor, print.Node.Size, print.Node.Offset, print.Node.Rotation) = (new Vector2(0.5f), new Vector2(196, 132), new Vector2(-104, 0), 5);
        print.Image.Fit = PictureFit.Inside;
        Put(print.Node, "star-on", 64, 92, 58);
        PutArrow(stage, 34);
        Put(stage, "chip-color", 124, 132, 0);
    }

    /// <summary>Three alike bring gems.</summary>
    private static void PutSpin(Node stage)
    {
        var machine = SlotsMachine.Put(stage).Node;
        (machine.Scale, machine.Offset) = (new Vector2(0.66f), new Vector2(-100, -4));
        // It is only a picture: neither the mouse nor the keys find its lever.
        machine.Add(new Group { CatchesInput = false, Interactable = false });
        for (int i = -1; i <= 1; i++) Put(machine, "reel-gem", 66, i * 88, -14);
        PutArrow(stage, 82);
        Put(stage, "reel-gems", 96, 160, 0);
    }

    private static void PutMedals(Node stage) =>
        Podium.Put(stage, PictureHeight, hasFriends: false).Show([(TrophyType.Gold, 1), (TrophyType.Silver, 3), (TrophyType.Bronze, 10)]);

    private static void PutArrow(Node stage, float x)
    {
        var arrow = Pictures.Icon(stage, "back", 52, Tone.White).Node;
        (arrow.Offset, arrow.Scale) = (new Vector2(x, 0), new Vector2(-1, 1));
    }

    private static void Put(Node parent, string icon, float size, float x, float y) =>
        Pictures.Icon(parent, icon, size, Tone.White).Node.Offset = new Vector2(x, y);
}
