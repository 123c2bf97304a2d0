namespace Twinsight.TodaysGoals;

/// <summary>The violet card of the secret level, with a button to play it, or with a tick when it is won.</summary>
internal sealed class SecretLevelPanel : Component
{
    private const float Radius = 24;

    private static readonly BannerColors Waiting = MenuBanner.Event.In(TgThemeColorsKey.tg_banner_back_main) with
    {
        Title = TgThemeColorsKey.tg_secret_level_title_main,
    };

    private static readonly BannerColors Won = MenuBanner.Event.In(TgThemeColorsKey.tg_completed_back_main) with
    {
        Title = TgThemeColorsKey.tg_completed_title_main, Chip = TgThemeColorsKey.tg_completed_subtitle_main,
    };

    private readonly Text _title;
    private readonly Action<Words>? _showTime;

    private SecretLevelPanel(Text title, SimpleButton? button, Action<Words>? sayTime) => (_title, Button, _showTime) = (title, button, sayTime);

    /// <summary>The button that starts the level; null when nothing is left to play.</summary>
    public SimpleButton? Button { get; }

    /// <summary>The remaining time for the level. A high card doesn't show it.</summary>
    public Words Time
    {
        set => _showTime?.Invoke(value);
    }

    /// <param name="isCompact">Whether to create a low banner instead of a high card.</param>
    public static SecretLevelPanel Put(Node parent, bool isCompact) => isCompact ? PutBanner(parent, isWon: false) : PutCard(parent);

    /// <summary>Adds a low banner for a level that is won.</summary>
    public static SecretLevelPanel PutWon(Node parent) => PutBanner(parent, isWon: true);

    /// <param name="won">The number of secret levels that the player has won today.</param>
    /// <param name="count">The number of secret levels per day.</param>
    /// <param name="isBegun">Whether the player has already started the next one.</param>
    public void SetTexts(int won, int count, bool isBegun)
    {
        _title.SetText(count > 1 ? Words.Format("um_tg_secret_levels", won, count) : "um_tg_secret_level");
        Button?.SetText(isBegun ? "um_tg_continue" : "um_tg_play");
    }

    private static SecretLevelPanel PutBanner(Node parent, bool isWon)
    {
        var banner = MenuBanner.Put(parent, isWon ? Won : Waiting, "um_tg_secret_level", isWon ? "um_tg_completed" : Words.Plain(""), isWon ? "check" : "clock",
            "um_tg_play");
        Pictures.Icon(banner.Art, isWon ? "star-on" : "gift-color", banner.Art.Width);
        banner.Button.Node.Active = !isWon;
        return banner.Node.Add(new SecretLevelPanel(banner.Title, isWon ? null : banner.Button, isWon ? null : time => banner.Chip.Text = time));
    }

    private static SecretLevelPanel PutCard(Node parent)
    {
        var card = new Node("Secret level", parent);
        card.Add(new Plate { Radius = Radius, TopLine = new Line(2, SKColors.White.WithAlpha(71)) }).Themed(Waiting.Paint);
        card.Add(new Column { Padding = new Padding(24, 28, 24, 20), Spacing = 10, Align = new Vector2(0.5f), ExpandWidth = true });
        var logoCircles = new Node("Lenses", card).Stretch();
        logoCircles.Add(new LayoutItem { Ignored = true });
        logoCircles.Add(new Mask { Radius = Radius });
        new Node("Discs", logoCircles).Stretch().Add(new LogoCircles { IsCentred = true });
        var picture = new Node("Art", card);
        picture.Add(new Row { Align = new Vector2(0.5f) });
        Pictures.Icon(picture, "gift-color", 112);
        var title = Labels.Lines(card, TypeStyle.H2.In(Waiting.Title), "um_tg_secret_level");
        new Node("Room", card).Add(new LayoutItem { MinHeight = 2 });
        return card.Add(new SecretLevelPanel(title, Buttons.Put(card, ButtonColors.Honey, "um_tg_play", "play"), null));
    }
}
