/*
 * Fills the place of the events' banner while that banner is hidden. TwinsightBannerAnimation
 * wraps another banner animation and drives the placeholder through SetActive: it is switched off
 * before the wrapped banner starts to show, and on again from the callback of the wrapped hide.
 */
namespace Twinsight.Game;

/// <summary>A placeholder for the events' banner while there is no event.</summary>
public sealed class ComingSoonLiveOpsBanner : Component
{
    private const float FadeSeconds = 0.2f;

    private readonly Group _canvas;

    private ComingSoonLiveOpsBanner(Group canvas) => _canvas = canvas;

    /// <summary>Adds the placeholder, hidden, to the node that also contains the banner.</summary>
    public static ComingSoonLiveOpsBanner Put(Node place)
    {
        var plate = new Node("Coming soon", place) { Active = false }.Stretch().Add(new Plate { Radius = 24 });
        plate.Themed(static p => (p.Color, p.Edge) = (Tones.VioletSoft.WithAlpha(150), new Line(2, Tones.VioletSoft)));
        var words = new Node("Words", plate.Node).Stretch(16, 12, 16, 12);
        words.Add(new Column { Spacing = 6, Align = new Vector2(0.5f) });
        Pictures.Icon(words, "gift", Measures.Of(34, phone: 26), Tone.VioletText);
        Labels.Lines(words, Measures.Of(TypeStyle.H3, phone: TypeStyle.Caption).In(Tone.VioletText), "event_soon");
        return plate.Node.Add(new ComingSoonLiveOpsBanner(plate.Node.Add(new Group())));
    }

    public void SetActive(bool isActive, bool animated)
    {
        // Activation is immediate in both directions; only appearing can fade, so hiding ends at
        // the early return.
        Node.Active = isActive;
        // A fade from an earlier call would otherwise go on changing the alpha set below.
        App.Current.Tweens.Stop(_canvas);
        if (!isActive) return;
        // Set on each activation, because a stopped fade may have left the alpha anywhere between
        // 0 and 1.
        _canvas.Alpha = animated ? 0 : 1;
        if (animated) _canvas.AlphaTo(1, FadeSeconds);
    }
}

/// <summary>Shows and hides the events' banner, with a placeholder while it is hidden.</summary>
public sealed class TwinsightBannerAnimation(IBannerAnimation banner, ComingSoonLiveOpsBanner comingSoon) : IBannerAnimation
{
    public void Show(bool animated, Action? callback)
    {
        comingSoon.SetActive(false, animated: false);
        banner.Show(animated, callback);
    }

    /// <summary>
    /// The placeholder is already active when the caller's callback runs, so the callback may rely
    /// on it.
    /// </summary>
    public void Hide(bool animated, Action? callback) => banner.Hide(animated, () =>
    {
        comingSoon.SetActive(true, animated);
        callback?.Invoke();
    });

    public void DoFinalize() => banner.DoFinalize();
}
