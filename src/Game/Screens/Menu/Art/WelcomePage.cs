namespace Twinsight.Game;

/// <summary>A page of the art mode's welcome: a picture that moves, and what it means.</summary>
internal sealed class WelcomePage : Component
{
    private const float PictureWidth = 424, PictureHeight = 262, TextHeight = 116;

    private Action? _select;

    public static Vector2 Size => new(Scale * PictureWidth, Scale * PictureHeight + Measures.Of(TextHeight, phone: 124));

    private static float Scale => Measures.Of(1, phone: 287 / PictureWidth);

    /// <param name="perPicture">The keys for a finished picture.</param>
    /// <param name="keys">Given to begin with.</param>
    /// <param name="coins">Taken for the hints; 0 if there were none.</param>
    public static SlidedPages All(int perPicture, int keys, int coins, int hints)
    {
        var pages = new SlidedPages();
        Add("welcome_popup_title_step1", "welcome_popup_description_step1", print => KeysGettingAnimation.Put(print, perPicture));
        Add("welcome_popup_title_step3", Words.With("welcome_popup_description_step3", keys), print => GivenKeysAnimation.Put(PutStage(print.Node), keys));
        if (coins > 0 && hints > 0)
            Add("welcome_popup_title_coins", "welcome_popup_description_coins", print => PutExchange(PutStage(print.Node), coins, hints));
        return pages;

        void Add(Words title, Words text, Func<Print, Action?> putPicture)
        {
            int id = pages.Pages.Count + 1;
            pages.Pages.Add(new SlidedPages.TutorialPage(id, new Template($"Page {id}", page => Put(page, title, text, putPicture))));
        }
    }

    /// <summary>The page is looked at from now on.</summary>
    public void Select() => _select?.Invoke();

    private static Action? PutExchange(Node stage, int coins, int hints)
    {
        CountMedal.Put(stage, "coin", 130, coins, 0).Offset = new Vector2(-104, 0);
        Pictures.Icon(Disc.Flat(stage, 48, Tone.Surface).Node, "chevron-right", 32, Tone.CoralText);
        CountMedal.Put(stage, "bulb-color", 130, hints, 0).Offset = new Vector2(104, 0);
        return null;
    }

    private static void Put(Node page, Words title, Words text, Func<Print, Action?> putPicture)
    {
        var print = Print.Put(page, Drawings.Get("meadow"), 7);
        print.Node.At(0, 0, Scale * PictureWidth, Scale * PictureHeight);
        var texts = new Node("Texts", page).Stretch(top: Scale * PictureHeight + Measures.Of(24, phone: 18));
        texts.Add(new Column { Spacing = 8, ExpandWidth = true, Align = new Vector2(0.5f, 1) });
        Labels.Put(texts, Measures.Of(TypeStyle.H2, phone: TypeStyle.H2.At(20)), title).Centred();
        Labels.Body(texts, text).Centred();
        page.Add(new WelcomePage { _select = putPicture(print) });
    }

    /// <summary>A layer on which things stand as on a large screen; on a small one all of them are smaller.</summary>
    /// <param name="picture">The picture, whose edge cuts them off, or the whole print with its frame.</param>
    public static Node PutStage(Node picture) => new("Stage", picture) { Size = new Vector2(PictureWidth, PictureHeight), Scale = new Vector2(Scale) };
}
