namespace Twinsight.Framework.UI.Windows;

/// <summary>
/// Turns a window into a popup: a card over the darkened screen, with animations for opening and closing. The card is
/// centred together with the element at its upper edge. It is never wider than the window, and scrolls if it is higher.
/// </summary>
/// <remarks>
/// <code>
/// var popup = PopupFrame.Put(window, new Medallion("gift-color"), "gift_title", "gift_text");
/// Buttons.Primary(popup.Buttons, CommonTexts.Ok).GoesBack();
/// </code>
/// The window below stays visible, no matter how the popup is opened. If there is
/// already a popup, it is hidden until the new one closes, and the screen stays dark.
/// </remarks>
public sealed class PopupFrame : Component
{
    private const float Margin = 16, PlaceSeconds = 0.15f, PlaceScale = 0.96f;

    private readonly Group _back;
    private readonly PopupBackdrop _backdrop;
    private readonly ScrollArea _stage;
    private Action? _fit;
    private bool _isSheet;
    private PopupFrame? _replaced, _replacing;
    private PopupBackdrop? _litBackdrop;
    private Func<Node> _findLightNode;

    private PopupFrame(Group back, PopupBackdrop backdrop, ScrollArea stage) =>
        (_back, _backdrop, _stage, _findLightNode) = (back, backdrop, stage, () => stage.Node);

    /// <param name="medallion">The round picture at the card's upper edge; null for none.</param>
    /// <param name="width">The width of the card; by default 400, or 327 on phones. It is reduced if the window is too narrow.</param>
    public static PopupBody Put(Node window, Medallion? medallion = null, Words? title = null, Words? text = null, float? width = null)
    {
        var (popup, back) = PutWithoutAnimation(window, medallion, title, text, width);
        PopupAnimations.Put(window, popup.Node, back);
        return popup;
    }

    /// <summary>
    /// Turns a window into a popup with a <see cref="Sheet"/>: a large card with a title and a "Done"
    /// button. The button and clicks beside the card go back. On phones, the sheet fills the screen.
    /// </summary>
    /// <param name="height">The height of the card; 0 to use the height of its content.</param>
    /// <param name="hasBack">Whether to add a separate back button. The window must then handle the "Done" button itself.</param>
    public static Sheet PutSheet(Node window, Words title, Words done, float width = 480, float height = 0, bool hasBack = false)
    {
        var frame = CreateFrame(window);
        frame._isSheet = true;
        var sheet = Sheet.Put(frame._stage.Content, title, done, width, height, hasBack);
        frame._findLightNode = () => sheet.Node;
        var way = (sheet.Back ?? sheet.Done).GoesBack();
        OutsideClickListener.Put(window, sheet).Clicked += way.Button.Press;
        frame.SetLayout(Measures.IsPhone ? () => frame._stage.Content.Height = window.Height : () =>
        {
            float wanted = height > 0 ? height : sheet.FullHeight;
            sheet.Node.Size = Vector2.Min(new Vector2(width, wanted), window.Size - new Vector2(2 * Margin));
            Centre(frame._stage, sheet.Node, 0);
        });
        sheet.Grown += frame.OnResize;
        PopupAnimations.Put(window, sheet.Node, frame._back);
        return sheet;
    }

    /// <summary>Turns a window into a popup without animations. The caller has to add them.</summary>
    public static (PopupBody Popup, Group Back) PutWithoutAnimation(
        Node window, Medallion? medallion = null, Words? title = null, Words? text = null, float? width = null)
    {
        var frame = CreateFrame(window);
        var popup = PopupBody.Put(frame._stage.Content, medallion, title, text, width);
        float wanted = popup.Node.Width;
        frame.SetLayout(() =>
        {
            popup.Node.Width = Math.Min(wanted, window.Width - 2 * Margin);
            Centre(frame._stage, popup.Node, popup.Above);
        });
        popup.Node.Add(new SizeListener(frame.OnResize));
        popup.Screen = frame._back.Node;
        frame._findLightNode = () => popup.LightNode;
        return (popup, frame._back);
    }

    /// <summary>How the screen behind the popup is darkened.</summary>
    internal BackdropColors BackdropColors
    {
        private get;
        set
        {
            field = value;
            _litBackdrop?.Light(_findLightNode, value);
        }
    } = BackdropColors.Ordinary;

    /// <summary>The node that moves when the window slides in or out. The darkened screen is not part of it and fades instead.</summary>
    internal Node SlidingNode => _stage.Node;

    internal void FadeBackground(float from, float to, double seconds)
    {
        App.Current.Tweens.Stop(_back);
        _back.Alpha = from;
        _back.AlphaTo(to, seconds).InRealTime();
    }

    /// <summary>Called when this popup was moved in front of others that had been opened over it.</summary>
    internal void OnMovedToFront()
    {
        Enabled = false;
        Enabled = true;
    }

    /// <summary>Shows the popup again that this one has hidden. Called when this one starts to close, so that both animations overlap.</summary>
    internal void ShowReplaced()
    {
        if (_replaced is { } replaced && replaced.IsAlive())
        {
            replaced._replacing = null;
            replaced.SetCardVisible(true);
            replaced._litBackdrop?.Light(replaced._findLightNode, replaced.BackdropColors);
        }
        _replaced = null;
    }

    protected override void OnEnable()
    {
        var below = FindBelow();
        // On phones, a sheet fills the screen and slides over the other popup, so both must be visible.
        _replaced = below?.Get<PopupFrame>() is { } popup && !(Measures.IsPhone && popup._isSheet) ? popup : null;
        _replaced?._replacing = this;
        _replaced?.SetCardVisible(false);
        _litBackdrop = _replaced?._litBackdrop ?? below?.Get<BlurBackView>()?.Backdrop;
        _backdrop.Node.Active = _litBackdrop == null;
        (_litBackdrop ??= _backdrop).Light(_findLightNode, BackdropColors);
    }

    protected override void OnDisable()
    {
        if (_replacing is { } next && next.IsAlive())
        {
            // This popup was closed while another one was in front of it. The other one stays visible and may need its own darkened background now.
            next._replaced = _replaced;
            if (_litBackdrop == _backdrop) next.UseOwnBackdrop();
            _replaced?._replacing = next;
            _replaced = null;
        }
        ShowReplaced();
        _replacing = null;
        SetCardVisible(true, isAtOnce: true);
    }

    protected override void OnResize() => _fit?.Invoke();

    private static PopupFrame CreateFrame(Node window)
    {
        var back = new Node("Back", window).Stretch().Add(new Group());
        var backdrop = new Node("Backdrop", back.Node).Stretch().Add(new PopupBackdrop { IsAutomatic = true, Window = window });
        var stage = new Node("Stage", window).Stretch().Add(new ScrollArea { Enabled = false });
        stage.Node.Add(new Group());
        return window.Add(new PopupFrame(back, backdrop, stage));
    }

    /// <param name="fit">Adjusts the layout. Called now and each time the size of the window or the card has changed.</param>
    private void SetLayout(Action fit)
    {
        _fit = fit;
        fit();
    }

    /// <summary>Centres a card in a scroll area, together with the element at its upper edge. The area scrolls if there is not enough room.</summary>
    /// <param name="above">How far the element at the upper edge extends above the card.</param>
    internal static void Centre(ScrollArea stage, Node card, float above)
    {
        stage.Content.Height = Math.Max(stage.Node.Height, card.Height + above + 2 * Margin);
        stage.EnableIfNeeded();
        card.Offset = new Vector2(0, -above / 2);
    }

    /// <summary>Shows the card again, or hides it for another popup.</summary>
    private void SetCardVisible(bool isThere, bool isAtOnce = false)
    {
        var (node, group) = (_stage.Node, _stage.Node.GetOrAdd<Group>());
        App.Current.Tweens.Stop(group);
        float alpha = isThere ? 1 : 0, scale = isThere ? 1 : PlaceScale;
        if (isThere || isAtOnce) node.Active = true;
        if (isAtOnce)
        {
            (group.Alpha, node.Scale) = (alpha, new Vector2(scale));
            return;
        }
        float from = group.Alpha;
        Tween.Value(0, 1, PlaceSeconds, way =>
        {
            group.Alpha = float.Lerp(from, alpha, way);
            node.Scale = new Vector2(float.Lerp(PlaceScale, 1, group.Alpha));
        }, group).Ease(Easing.OutQuad).InRealTime().OnEnd(() => node.Active = isThere);
    }

    private void UseOwnBackdrop()
    {
        _backdrop.Node.Active = true;
        _litBackdrop = _backdrop;
        _backdrop.Light(_findLightNode, BackdropColors);
    }

    /// <summary>Returns the visible window directly below this one.</summary>
    private Node? FindBelow()
    {
        for (int i = Node.Index - 1; i >= 0; i--)
            if (Node.Parent?.Children[i] is { ActiveInTree: true } below) return below;
        return null;
    }
}
