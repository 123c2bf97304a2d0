/*
 * Builds a hidden toast card and defines the data that goes with it. Toast.Put assembles the card,
 * an icon disc, two texts and a close button, then hands these parts to the ToastController that
 * it returns. ToastColors holds theme colours used while the card is built, whereas
 * ToastControllerSettings carries texts, a close action and already resolved SKColor values. Its
 * OverrideColors flag tells whether those values count.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>Creates the card of a toast message. It is hidden at first, and placed at the upper edge of the screen.</summary>
public static class Toast
{
    /// <summary>
    /// TextLeft is 16 + 46 + 12 = 74, so the texts start 12 after the disc. TextRight reserves the
    /// close button's size plus 22. Changing Disc or Edge moves the texts along.
    /// </summary>
    private const float Height = 90, Disc = 46, Edge = 16, TextLeft = Edge + Disc + 12, TextRight = 14 + CloseButton.Size + 8;

    public static ToastController Put(Node parent, float top = 16, string icon = "no-wifi", ToastColors? colors = null)
    {
        colors ??= new ToastColors();
        // The shadow colour is looked up inside the callback, so it is resolved whenever Themed
        // runs it, not once here.
        var card = Cards.Put(parent, colors.Card, 24).Themed(p => p.Shadows = Elevation.MiddleIn(Tones.Of(colors.Shadow)));
        var node = card.Node;
        // The anchors span the parent's upper edge, so the card is 2 * 16 = 32 narrower than its
        // parent and hangs top below that edge. With the pivot at the top, extra height extends
        // downwards.
        node.Name = "Toast";
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        (node.ExtraSize, node.Offset) = (new Vector2(-2 * Edge, Height), new Vector2(0, -top));
        node.Add(new Column { Padding = new Padding(TextLeft, 12, TextRight, 12), Spacing = 4, ExpandWidth = true });
        // Keeps short messages at 90, while the Fitter lets longer texts make the card taller.
        node.Add(new LayoutItem { MinHeight = Height });
        node.Add(new Fitter { Height = Fit.Preferred });
        var title = Labels.Put(node, TypeStyle.H3.WithSize(17).In(colors.Title), Words.Plain(""));
        var description = Labels.Put(node, TypeStyle.Body.WithSize(14).In(colors.Text), Words.Plain(""));
        title.HasEvenLines = description.HasEvenLines = true;

        // The constant Disc hides the type of the same name in this class, hence the qualifier
        // Elements.
        var disc = Elements.Disc.Flat(node, Disc, colors.Disc).AtStart(Edge);
        // The disc is a child of the node with the Column; unless ignored, it would be stacked
        // with the texts instead of staying at the left edge.
        disc.Node.GetOrAdd<LayoutItem>().Ignored = true;
        var sign = Pictures.Icon(disc.Node, icon, 27, colors.Icon);

        var close = CloseButton.Put(node, colors.Cross, colors.CrossIcon);
        var toast = node.Add(new ToastController
        {
            Background = card,
            IconBackground = disc,
            IconOffline = sign,
            IconClose = close.Node.GetBelow<Image>()!, // Cross.Put always adds the icon
            CloseButton = close,
            Title = title,
            Description = description,
            Group = node.Add(new Group()),
        });
        // The card stays hidden until something activates its node.
        node.Active = false;
        return toast;
    }
}

/// <summary>The colours of a toast.</summary>
public sealed record ToastColors
{
    /// <summary>
    /// The defaults are theme keys, not fixed colours; a caller can replace a single one in an
    /// initializer and keep the rest.
    /// </summary>
    public ThemeColor Card { get; init; } = UiElementsThemeColorKey.toast_background;
    public ThemeColor Shadow { get; init; } = UiElementsThemeColorKey.toast_shadow;
    /// <summary>
    /// Applies to whichever icon Put receives, not only the default one.
    /// </summary>
    public ThemeColor Disc { get; init; } = UiElementsThemeColorKey.toast_offline_icon_background;
    public ThemeColor Icon { get; init; } = UiElementsThemeColorKey.toast_offline_icon;
    public ThemeColor Title { get; init; } = UiElementsThemeColorKey.toast_title_text;
    public ThemeColor Text { get; init; } = UiElementsThemeColorKey.toast_description_text;
    public ThemeColor Cross { get; init; } = UiElementsThemeColorKey.toast_cross_icon_background;
    public ThemeColor CrossIcon { get; init; } = UiElementsThemeColorKey.toast_cross_icon;
}

/// <summary>The texts and colours of a toast. The owner can change the texts before showing it again.</summary>
public sealed class ToastControllerSettings
{
    /// <summary>
    /// The caller supplies all seven colours, so OverrideColors is set to true without asking.
    /// </summary>
    public ToastControllerSettings(Words titleText, Words descriptionText, Action? onClickEvent,
        SKColor backgroundColor, SKColor backgroundIconColor, SKColor iconOfflineColor, SKColor titleColor, SKColor descriptionColor,
        SKColor closeButtonBackgroundColor, SKColor closeButtonCrossIconColor)
    {
        (TitleText, DescriptionText, OnClickEvent, OverrideColors) = (titleText, descriptionText, onClickEvent, true);
        (BackgroundColor, BackgroundIconColor, IconOfflineColor) = (backgroundColor, backgroundIconColor, iconOfflineColor);
        (TitleColor, DescriptionColor) = (titleColor, descriptionColor);
        (CloseButtonBackgroundColor, CloseButtonCrossIconColor) = (closeButtonBackgroundColor, closeButtonCrossIconColor);
    }

    /// <param name="overrideColors">Whether to use the colours of the current theme. Otherwise the toast keeps the colours it was created with.</param>
    public ToastControllerSettings(Words titleText, Words descriptionText, Action? onClickEvent, bool overrideColors)
    {
        (TitleText, DescriptionText, OnClickEvent, OverrideColors) = (titleText, descriptionText, onClickEvent, overrideColors);
        // The colours then keep the default SKColor, which is fully transparent, so check
        // OverrideColors before applying them.
        if (!overrideColors) return;
        // Resolved once, from the theme that is current at construction.
        BackgroundColor = Color(UiElementsThemeColorKey.toast_background);
        BackgroundIconColor = Color(UiElementsThemeColorKey.toast_offline_icon_background);
        IconOfflineColor = Color(UiElementsThemeColorKey.toast_offline_icon);
        CloseButtonBackgroundColor = Color(UiElementsThemeColorKey.toast_cross_icon_background);
        CloseButtonCrossIconColor = Color(UiElementsThemeColorKey.toast_cross_icon);
        TitleColor = Color(UiElementsThemeColorKey.toast_title_text);
        DescriptionColor = Color(UiElementsThemeColorKey.toast_description_text);

        // The enum member's name is the lookup key, so renaming a member changes which colour is
        // found. A missing key gives SKColor.Empty.
        static SKColor Color(UiElementsThemeColorKey key) => ThemeManager.GetColorStatic(key.ToString(), out var color) ? color : SKColor.Empty;
    }

    public Words TitleText { get; set; }
    public Words DescriptionText { get; set; }
    public SKColor BackgroundColor { get; set; }
    public SKColor BackgroundIconColor { get; set; }
    public SKColor IconOfflineColor { get; set; }
    public SKColor TitleColor { get; set; }
    public SKColor DescriptionColor { get; set; }

    /// <summary>The background of the close button while it is pressed.</summary>
    public SKColor CloseButtonBackgroundColor { get; set; }

    public SKColor CloseButtonCrossIconColor { get; set; }

    /// <summary>Called when the close button is clicked.</summary>
    public Action? OnClickEvent { get; set; }

    /// <summary>
    /// Setting this later only changes the flag; it does not look up any colours.
    /// </summary>
    public bool OverrideColors { get; set; }
}
