namespace Twinsight.Slots;

/// <summary>The tutorial pages of the tournament. Each picture shows an action and its result, and can be understood without text.</summary>
internal static class SlotsTutorialPages
{
    public static SlidedPages All => new()
    {
        Pages = [Page(1, "um_slots_tutorial_chips", PutChip), Page(2, "um_slots_tutorial_spin", PutSpin), Page(3, "um_slots_tutorial_medals", PutMedals)],
    };

    private static SlidedPages.TutorialPage Page(int id, Words words, Action<Node> paint) => new(id, new Template($"Page {id}", page =>
    {
        var frame = PicturePage.Put(page, Labels.Body(page, words).In(SlotsThemeKeyColor.slots_popup_desc));
        new Node("Ground", frame).Stretch().Add(new Plate { Fill = new Gradient(new(0xFF, 0xB4, 0xC2), new(0xF2, 0x7E, 0x98)), CatchesInput = false });
        var stage = PicturePage.PutStage(frame);
        Rays.Put(stage, 420, SKColors.White);
        paint(stage);
    }));

    /// <summary>Shows that a completed level earns a chip.</summary>
    private static void PutChip(Node stage)
    {
        var print = Print.Put(stage, App.Current.Resources.Load<SvgPicture>("levels/shared/hedgehog"));
        (print.Node.Anchor, print.Node.Size, print.Node.Offset, print.Node.Rotation) = (new Vector2(0.5f), new Vector2(196, 132), new Vector2(-104, 0), 5);
        print.Image.Fit = PictureFit.Inside;
        Put(print.Node, "star-on", 64, 92, 58);
        PutArrow(stage, 34);
        Put(stage, "ticket-color", 124, 132, 0);
    }

    /// <summary>Shows that three matching symbols win gems.</summary>
    private static void PutSpin(Node stage)
    {
        var machine = SlotsMachine.Put(stage).Node;
        (machine.Scale, machine.Offset) = (new Vector2(0.66f), new Vector2(-100, -4));
        // The machine is only a picture here, so its lever must not react to the mouse or the keyboard.
        machine.Add(new Group { CatchesInput = false, Interactable = false });
        for (int i = -1; i <= 1; i++) Put(machine, "reel-gem", 66, i * 88, -14);
        PutArrow(stage, 82);
        Put(stage, "reel-gems", 96, 160, 0);
    }

    private static void PutMedals(Node stage) =>
        Podium.Put(stage, stage.Height, hasFriends: false).Show([(TrophyType.Gold, 1), (TrophyType.Silver, 3), (TrophyType.Bronze, 10)]);

    private static void PutArrow(Node stage, float x)
    {
        var arrow = Pictures.Icon(stage, "back", 52, Tone.White).Node;
        (arrow.Offset, arrow.Scale) = (new Vector2(x, 0), new Vector2(-1, 1));
    }

    private static void Put(Node parent, string icon, float size, float x, float y) =>
        Pictures.Icon(parent, icon, size, Tone.White).Node.Offset = new Vector2(x, y);
}
