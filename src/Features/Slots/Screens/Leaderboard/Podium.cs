namespace Twinsight.Slots;

/// <summary>Shows the medals that can be won, each on a step with the places that win it, and two animals beside them.</summary>
internal sealed class Podium : Component
{
    private const float Width = 372, MiddleWidth = 140, SideWidth = 130;

    // For each step: the index of its medal, the medal's size, and the step's height and horizontal position.
    private static readonly (int Medal, float Size, float Height, float Middle)[] Steps = [(1, 84, 48, -128), (2, 80, 38, 128), (0, 104, 66, 0)];

    private readonly Dictionary<int, (Node Node, Image Medal, Text Places)> _steps = [];

    /// <param name="top">The upper edge of the card on which the podium stands.</param>
    public static Podium Put(Node tab, float top, bool hasFriends, float scale = 1)
    {
        var node = new Node("Podium", tab)
        {
            Anchor = new Vector2(0.5f, 1),
            Pivot = new Vector2(0.5f, 0),
            Size = new Vector2(Width, 100),
            Offset = new Vector2(0, -top),
            Scale = new Vector2(scale)
        };
        if (hasFriends) AddAnimals(node);
        var podium = new Podium();
        foreach (var (medal, size, height, middle) in Steps)
        {
            bool isFirst = medal == 0;
            var step = new Node("Step", node)
            {
                Anchor = new Vector2(0.5f, 0),
                Pivot = new Vector2(0.5f, 0),
                Size = new Vector2(isFirst ? MiddleWidth : SideWidth, height),
                Offset = new Vector2(middle + (isFirst ? 0 : -7 * Math.Sign(middle)), 0)
            };
            // The lower end of the step is hidden behind the card.
            step.Add(new Mask());
            var (light, dark) = isFirst
                ? (new SKColor(0xFF, 0x8C, 0x9F), new SKColor(0xE4, 0x47, 0x6C))
                : (new SKColor(0xF2, 0x70, 0x8A), new SKColor(0xD5, 0x3D, 0x63));
            new Node("Face", step).Stretch(0, 0, 0, -20)
                .Add(new Plate { Radius = 12, TopLine = new Line(8, SKColors.White.WithAlpha(89)), CatchesInput = false })
                .Themed(plate => plate.Fill = new Gradient(SlotsColors.ReplacePink(light), SlotsColors.ReplacePink(dark)));
            var places = Labels.Line(step, TypeStyle.H3.WithSize(22).In(Tone.White), Words.Plain(""));
            places.Node.Offset = new Vector2(isFirst ? 0 : 7 * Math.Sign(middle), -4);
            var picture = Pictures.Icon(node, "medal-gold", size);
            (picture.Node.Anchor, picture.Node.Pivot, picture.Node.Offset) = (new Vector2(0.5f, 0), new Vector2(0.5f, 0), new Vector2(middle, height - 6));
            podium._steps[medal] = (step, picture, places);
        }
        return node.Add(podium);
    }

    /// <param name="trophies">The medals, best first, each with the last place that wins it.</param>
    public void Show(IReadOnlyList<(TrophyType Medal, int MaxPlace)> trophies)
    {
        int from = 1;
        for (int i = 0; i < Steps.Length; i++)
        {
            var (node, picture, places) = _steps[i];
            bool isWon = i < trophies.Count;
            node.Active = picture.Node.Active = isWon;
            if (!isWon) continue;
            var (medal, last) = trophies[i];
            picture.ShowIcon(SlotsPictures.NameOf(medal));
            places.SetText(Words.Plain(from == last ? $"{from}" : $"{from}–{last}"));
            from = last + 1;
        }
    }

    private static void AddAnimals(Node podium)
    {
        PutFriend("hedgehog", new Vector2(84, 67), -232);
        PutFriend("snail", new Vector2(78, 54), 232);

        void PutFriend(string name, Vector2 size, float middle)
        {
            var friend = new Node(name, podium)
            {
                Anchor = new Vector2(0.5f, 0),
                Pivot = new Vector2(0.5f, 0),
                Size = size,
                Offset = new Vector2(middle, -2),
                Scale = new Vector2(-1, 1)
            };
            friend.Add(new Image(App.Current.Resources.Load<SvgPicture>($"levels/shared/{name}")) { Fit = PictureFit.Inside, CatchesInput = false });
        }
    }
}
