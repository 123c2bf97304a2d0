namespace Twinsight.Game;

/// <summary>A page of the art mode's welcome popup, with an animation and a text.</summary>
internal sealed class WelcomePage : Component
{
    private Action? _select;

    public Words Title { get; private init; } = Words.Plain("");

    /// <param name="perPicture">The number of keys for a finished picture.</param>
    /// <param name="keys">The number of keys given at the start.</param>
    /// <param name="coins">The number of coins that were exchanged for hints; 0 for none.</param>
    public static SlidedPages All(int perPicture, int keys, int coins, int hints)
    {
        var pages = new SlidedPages();
        // The gift comes first and explains what keys are, because many players read no further.
        Add("welcome_popup_title_step3", "welcome_popup_description_step3", (_, over) => GivenKeysAnimation.Put(over, keys));
        Add("welcome_popup_title_step1", "welcome_popup_description_step1", (picture, over) => KeysGettingAnimation.Put(picture, over, perPicture));
        if (coins > 0 && hints > 0)
            Add("welcome_popup_title_coins", "welcome_popup_description_coins", (_, over) => PutExchange(over, coins, hints));
        return pages;

        void Add(Words title, Words text, Func<Node, Node, Action?> putPicture)
        {
            int id = pages.Pages.Count + 1;
            pages.Pages.Add(new SlidedPages.TutorialPage(id, new Template($"Page {id}", page => Put(page, title, text, putPicture))));
        }
    }

    /// <summary>Starts the page's animation, because the page has become visible.</summary>
    public void Select() => _select?.Invoke();

    private static Action? PutExchange(Node stage, int coins, int hints)
    {
        CountMedal.Put(stage, "coin", 130, coins, 0).Offset = new Vector2(-104, 0);
        Pictures.Icon(Disc.Flat(stage, 48, Tone.Surface).Node, "chevron-right", 32, Tone.CoralText);
        CountMedal.Put(stage, "bulb-color", 130, hints, 0).Offset = new Vector2(104, 0);
        return null;
    }

    private static void Put(Node page, Words title, Words text, Func<Node, Node, Action?> putPicture)
    {
        var frame = PicturePage.Put(page, Labels.Body(page, text));
        new Node("Meadow", frame).Stretch().Add(new Image(Drawings.Get("meadow")) { Fit = PictureFit.Cover });
        page.Add(new WelcomePage { Title = title, _select = putPicture(PicturePage.PutStage(frame), PicturePage.PutStage(PicturePage.PutOver(page))) });
    }
}
