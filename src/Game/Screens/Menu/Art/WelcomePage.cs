namespace Twinsight.Game;

/// <summary>A page of the art mode's welcome: a picture that moves, and what it means.</summary>
internal sealed class WelcomePage : Component
{
    private const float PictureWidth = 424, PictureHeight = 262, TextHeight = 116;

    private Action? _select;

    public static Vector2 Size => new(Scale * PictureWidth, Scale * PictureHeight + Measures.Of(TextHeight, phone: 150));

    private static float Scale => Measures.Of(1, phone: 287 / PictureWidth);

    /// <param name="perPicture">The keys for a finished picture.</param>
    /// <param name="keys">Given to begin with.</param>
    /// <param name="coins">Taken for the hints; 0 if there were none.</param>
    public static SlidedPages All(int perPicture, int keys, int coins, int hints)
    {
        var pages = new SlidedPages();
        Add("welcome_popup_title_step1", "welcome_popup_description_step1", stage => KeysGettingAnimation.Put(stage, perPicture));
        Add("welcome_popup_title_step3", Words.With("welcome_popup_description_step3", keys), stage => GivenKeysAnimation.Put(stage, keys));
        if (coins > 0 && hints > 0) Add("welcome_popup_title_coins", "welcome_popup_description_coins", stage => PutExchange(stage, coins, hints));
        return pages;

        void Add(Words title, Words text, Func<Node, Action?> putPicture)
        {
            int id = pages.Pages.Count + 1;
            pages.Pages.Add(new SlidedPages.TutorialPage(id, new Template($"Page {id}", page => Put(page, title, text, putPicture))));
        }
    }

    /// <summary>The page is looked at from now on.</summary>
    public void Select() => _select?.Invoke();

    /// <summary>A disc with something of value, and how much of it there is.</summary>
    /// <param name="side">Where the number is on the disc's lower edge: -1 left, 0 in the middle.</param>
    public static Node PutMedal(Node parent, string icon, float size, Words count, float side)
    {
        var medal = Disc.Flat(parent, size, Tone.Surface).Themed(static p => p.Shadows = Elevation.Middle).Node;
        Pictures.Icon(Disc.Flat(medal, size - 14, Tone.HoneySoft).Node, icon, MathF.Round(size * 0.6f));
        var pill = Cards.Put(medal, Tone.Coral).Themed(static p => p.Edge = new Line(4, Tones.Surface)).Node;
        pill.Add(new LayoutItem { MinHeight = 42, PreferredHeight = 42 });
        pill.Add(new Row { Padding = new Padding(14, 0), Align = new Vector2(0.5f) });
        pill.FitContent();
        pill.Anchor = new Vector2(0.5f, 0);
        pill.Offset = new Vector2(side * size * 0.42f, size * 0.12f);
        Labels.Line(pill, TypeStyle.H3.At(19).In(Tone.White), count);
        return medal;
    }

    private static Action? PutExchange(Node stage, int coins, int hints)
    {
        PutMedal(stage, "coin", 130, coins, 0).Offset = new Vector2(-104, 0);
        Pictures.Icon(Disc.Flat(stage, 48, Tone.Surface).Node, "chevron-right", 32, Tone.CoralText);
        PutMedal(stage, "bulb-color", 130, hints, 0).Offset = new Vector2(104, 0);
        return null;
    }

    private static void Put(Node page, Words title, Words text, Func<Node, Action?> putPicture)
    {
        var print = Print.Put(page, Drawings.Get("meadow"), 7);
        print.Node.At(0, 0, Scale * PictureWidth, Scale * PictureHeight);
        // Drawn for a large screen; a small one has all of it smaller.
        var stage = new Node("Stage", print.Node) { Size = new Vector2(PictureWidth, PictureHeight), Scale = new Vector2(Scale) };
        var texts = new Node("Texts", page).Stretch(top: Scale * PictureHeight + Measures.Of(24, phone: 18));
        texts.Add(new Column { Spacing = 8, ExpandWidth = true, Align = new Vector2(0.5f, 1) });
        Centre(Labels.H2(texts, title));
        Centre(Labels.Body(texts, text));
        page.Add(new WelcomePage { _select = putPicture(stage) });
    }

    private static void Centre(Text text) => (text.Align, text.HasEvenLines) = (new TextAlign(TextAcross.Centre), true);
}
