namespace Twinsight.Framework.UI.Windows;

/// <summary>
/// Makes a window a popup: dusk falls over the screen behind it, the card comes and goes with a jump and stands in
/// the middle together with what is on its upper edge, is never wider than the window, and scrolls if it is higher.
/// </summary>
/// <remarks>
/// <code>
/// var popup = PopupFrame.Put(window, new Medallion("gift-color"), "gift_title", "gift_text");
/// Buttons.Primary(popup.Buttons, CommonTexts.Ok).GoesBack();
/// </code>
/// The window below stays visible, whoever opens such a window and however. A popup over another one takes its place, in the same dusk, until it closes.
/// </remarks>
public sealed class PopupFrame : Component
{
    private const float Margin = 16, PlaceSeconds = 0.15f, PlaceScale = 0.96f;

    private readonly Group _back;
    private readonly Veil _veil;
    private readonly ScrollArea _stage;
    private Action? _fit;
    private bool _isSheet;
    private PopupFrame? _replaced, _replacing;
    private Veil? _lit;
    private Func<Node> _lamp;

    private PopupFrame(Group back, Veil veil, ScrollArea stage) => (_back, _veil, _stage, _lamp) = (back, veil, stage, () => stage.Node);

    /// <param name="medallion">What stands half above the card's upper edge.</param>
    /// <param name="width">400, or 327 on phones; less if the window has no room for it.</param>
    public static PopupBody Put(Node window, Medallion? medallion = null, Words? title = null, Words? text = null, float? width = null)
    {
        var (popup, back) = PutStill(window, medallion, title, text, width);
        PopupAnimations.Put(window, popup.Node, back);
        return popup;
    }

    /// <summary>The same with a large card that has a title and "Done", which goes back, as a click beside it does. On phones it fills the screen.</summary>
    /// <param name="height">As high as its column unless it is given.</param>
    /// <param name="hasBack">Whether there is a way back besides "Done", which then does what its window says.</param>
    public static Sheet PutSheet(Node window, Words title, Words done, float width = 480, float height = 0, bool hasBack = false)
    {
        var frame = Begin(window);
        frame._isSheet = true;
        var sheet = Sheet.Put(frame._stage.Content, title, done, width, height, hasBack);
        frame._lamp = () => sheet.Node;
        var way = (sheet.Back ?? sheet.Done).GoesBack();
        ClickBeside.Put(window, sheet).Clicked += way.Button.Press;
        frame.Follow(Measures.IsPhone ? () => frame._stage.Content.Height = window.Height : () =>
        {
            float wanted = height > 0 ? height : sheet.FullHeight;
            sheet.Node.Size = Vector2.Min(new Vector2(width, wanted), window.Size - new Vector2(2 * Margin));
            Centre(frame._stage, sheet.Node, 0);
        });
        sheet.Grown += frame.OnResize;
        PopupAnimations.Put(window, sheet.Node, frame._back);
        return sheet;
    }

    /// <summary>A popup that still lacks its way of coming and going.</summary>
    public static (PopupBody Popup, Group Back) PutStill(Node window, Medallion? medallion = null, Words? title = null, Words? text = null, float? width = null)
    {
        var frame = Begin(window);
        var popup = PopupBody.Put(frame._stage.Content, medallion, title, text, width);
        float wanted = popup.Node.Width;
        frame.Follow(() =>
        {
            popup.Node.Width = Math.Min(wanted, window.Width - 2 * Margin);
            Centre(frame._stage, popup.Node, popup.Above);
        });
        popup.Node.Add(new SizeListener(frame.OnResize));
        popup.Screen = frame._back.Node;
        frame._lamp = () => popup.Lamp;
        return (popup, frame._back);
    }

    /// <summary>What falls over the screen behind it, or over the backdrop that is there already.</summary>
    internal Dusk Dusk
    {
        private get;
        set
        {
            field = value;
            _lit?.Light(_lamp, value);
        }
    } = Dusk.Evening;

    /// <summary>What slides when the window does: all but the darkened screen behind it, which fades.</summary>
    internal Node Sliding => _stage.Node;

    internal void FadeBack(float from, float to, double seconds)
    {
        App.Current.Tweens.Stop(_back);
        _back.Alpha = from;
        _back.AlphaTo(to, seconds).InRealTime();
    }

    /// <summary>It lies over others now that had been opened over it.</summary>
    internal void TakePlaceAgain()
    {
        Enabled = false;
        Enabled = true;
    }

    /// <summary>The popup that had to make room comes back; called when this one begins to go, so that both are on their way at once.</summary>
    internal void GiveBack()
    {
        if (_replaced is { } replaced && replaced.IsAlive())
        {
            replaced._replacing = null;
            replaced.Appear(true);
            replaced._lit?.Light(replaced._lamp, replaced.Dusk);
        }
        _replaced = null;
    }

    protected override void OnEnable()
    {
        var below = FindBelow();
        // A sheet fills a phone's screen: there both are seen while one slides over the other.
        _replaced = below?.Get<PopupFrame>() is { } popup && !(Measures.IsPhone && popup._isSheet) ? popup : null;
        _replaced?._replacing = this;
        _replaced?.Appear(false);
        _lit = _replaced?._lit ?? below?.Get<BlurBackView>()?.Veil;
        _veil.Node.Active = _lit == null;
        (_lit ??= _veil).Light(_lamp, Dusk);
    }

    protected override void OnDisable()
    {
        if (_replacing is { } next && next.IsAlive())
        {
            // It was closed under another popup, which is seen and may need a veil now.
            next._replaced = _replaced;
            if (_lit == _veil) next.TakeVeil();
            _replaced?._replacing = next;
            _replaced = null;
        }
        GiveBack();
        _replacing = null;
        Appear(true, isAtOnce: true);
    }

    protected override void OnResize() => _fit?.Invoke();

    private static PopupFrame Begin(Node window)
    {
        var back = new Node("Back", window).Stretch().Add(new Group());
        var veil = new Node("Veil", back.Node).Stretch().Add(new Veil { IsAutomatic = true, Window = window });
        var stage = new Node("Stage", window).Stretch().Add(new ScrollArea { Enabled = false });
        stage.Node.Add(new Group());
        return window.Add(new PopupFrame(back, veil, stage));
    }

    /// <param name="fit">Done now, and whenever the window or the card has got another size.</param>
    private void Follow(Action fit)
    {
        _fit = fit;
        fit();
    }

    /// <summary>Puts a card into the middle of what scrolls, together with what is on its upper edge. It scrolls if there is no room for both.</summary>
    /// <param name="above">How far something stands above the card.</param>
    internal static void Centre(ScrollArea stage, Node card, float above)
    {
        stage.Content.Height = Math.Max(stage.Node.Height, card.Height + above + 2 * Margin);
        stage.EnableIfNeeded();
        card.Offset = new Vector2(0, -above / 2);
    }

    /// <summary>Comes back, or makes room for another popup.</summary>
    private void Appear(bool isThere, bool isAtOnce = false)
    {
        var (node, group) = (_stage.Node, _stage.Node.Need<Group>());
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

    private void TakeVeil()
    {
        _veil.Node.Active = true;
        _lit = _veil;
        _veil.Light(_lamp, Dusk);
    }

    /// <summary>The window that is seen right below this one.</summary>
    private Node? FindBelow()
    {
        for (int i = Node.Index - 1; i >= 0; i--)
            if (Node.Parent?.Children[i] is { ActiveInTree: true } below) return below;
        return null;
    }
}
