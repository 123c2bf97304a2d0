/*
 * Shows a won reward in a popup and moves it into a counter at the window's edge. ShowReward must
 * set both numbers first, because the flight adds to what the counter shows. Show then slides the
 * counter in through PlayOpening. The reward leaves through Collect, either directly or after
 * CollectX2Part1 and CollectX2Part2, which share _isDoubling and _afterDoubling so that the flight
 * waits for the counting. The chest variant replaces the icon on the disc and extends the opening.
 */
namespace Twinsight.Game;

/// <summary>The view of a reward in coins: shows the number, and lets the coins fly to the player's counter.</summary>
public class CollectCoinsPopupView : AbstractWindowView
{
    private const float MoveCoinsCounterDuration = 0.5f, CollectFinishDelay = 0.5f;
    private const float CoinsRewardStartDelay = 0.3f, CoinsRewardDuration = 0.2f, HideSeconds = 0.2f, CollapseSeconds = 0.3f, OutsideOffset = 300;
    private const string CoinsMultiply = "CoinsMultiply";

    private readonly PopupBody _popup;
    private readonly Node _window, _counterPlace;
    private readonly Counter _coinsCounter;
    private readonly Text _coinsRewardCounter;
    private int _reward;
    private bool _isDoubling;
    private Action? _afterDoubling;

    protected CollectCoinsPopupView(Node window, string? icon)
    {
        _window = window;
        _popup = PopupFrame.Put(window, title: "collect_coins_title").WithHeadline(Headline.Gold).WithBackdrop(BackdropColors.Celebration);
        Top = PutTop(icon);
        Rays.PutLight(_popup.Behind, 420);
        var reward = new Node("Reward", _popup.Content);
        reward.Add(new Row { Spacing = 16, Align = new Vector2(0.5f) });
        Pictures.Icon(reward, "coin", 52);
        _coinsRewardCounter = Labels.Line(reward, TypeStyle.Display, 0);
        CollectButton = Buttons.Primary(_popup.Buttons, "collect_coins_collect");
        CollectX2Button = Buttons.Reward(_popup.Buttons, Words.Format("collect_coins_collect2", 2));
        (CollectButton.Node.Name, CollectX2Button.Node.Name) = ("Collect", "Double");
        CollectButton.Button.IsCancel = true;
        _counterPlace = new Node("Coins", window).Stretch();
        _coinsCounter = Counter.Put(_counterPlace, "coin", 0).AtRight(Measures.Of(88, phone: 16), Measures.Of(24, phone: 12));
    }

    public SimpleButton CollectButton { get; }

    public SimpleButton CollectX2Button { get; }

    /// <summary>The disc on the popup's upper edge, from which the coins fly.</summary>
    protected Node Top { get; }

    public static CollectCoinsPopupView Build(Node window) => new(window, "coin");

    public void ShowReward(int owned, int reward)
    {
        _coinsCounter.Show(owned);
        SetCoinsReward(reward);
    }

    public override void Show(bool playAnimation, Action? onComplete)
    {
        // Puts the layer with the counter 300 to the right before the window opens, so that
        // PlayOpening can slide it in.
        _counterPlace.Offset = new Vector2(OutsideOffset, 0);
        CollectButton.Interactable = CollectX2Button.Interactable = true;
        base.Show(playAnimation, () => PlayOpening(onComplete));
    }

    public override void Hide(bool playAnimation, Action? onComplete)
    {
        if (playAnimation) _counterPlace.OffsetTo(new Vector2(OutsideOffset, 0), HideSeconds).Ease(Easing.InCubic).InRealTime();
        base.Hide(playAnimation, onComplete);
    }

    /// <summary>Lets the coins fly to the player's counter.</summary>
    public void Collect(int count, Action onComplete)
    {
        CollectButton.Interactable = CollectX2Button.Interactable = false;
        // With a count of 100, each of the five landings adds 20 to the counter, and
        // SetCoinsReward gets 80, 60, 40, 20 and 0. The last coin lands after 0.9 s; the interval
        // then leaves the final numbers visible before onComplete.
        CoinsFlight.Start(_window, Top, _coinsCounter, count, SetCoinsReward).Interval(CollectFinishDelay).OnEnd(onComplete);
    }

    /// <summary>Hides the buttons after the video, and counts up to the doubled reward.</summary>
    public void CollectX2Part1(int count)
    {
        // Set before the sequence starts, so that CollectX2Part2 only leaves its callback if it
        // comes during the pause or the counting. The count is the new total, not the addition:
        // from 50 shown, a count of 100 runs from 50 to 100.
        _isDoubling = true;
        HideButtons();
        new Sequence(this).Interval(CoinsRewardStartDelay).Call(() => PlaybackController.PlaySound(CoinsMultiply))
            .Append(Tween.Value(_reward, count, CoinsRewardDuration, value => SetCoinsReward((int)MathF.Round(value)), this).Ease(Easing.Linear))
            .OnEnd(() =>
            {
                _isDoubling = false;
                // Still null if the game has not continued yet. CollectX2Part2 then finds
                // _isDoubling false and starts the flight itself.
                _afterDoubling?.Invoke();
            });
    }

    /// <summary>Lets the coins fly when the game continues after the video, as soon as the number has counted up.</summary>
    public void CollectX2Part2(int count, Action onComplete)
    {
        // Relies on CollectX2Part1 having been called before. The callback is run either here or
        // at the end of the counting, and the short pause lets the player see the doubled number
        // before it falls again.
        _afterDoubling = () => Tween.Call(CoinsRewardStartDelay, () => Collect(count, onComplete), this);
        if (!_isDoubling) _afterDoubling();
    }

    /// <summary>Plays the popup's own animations when it has opened, and then lets the player use it.</summary>
    protected virtual void PlayOpening(Action? onComplete) =>
        _counterPlace.OffsetTo(Vector2.Zero, MoveCoinsCounterDuration).Ease(Easing.OutCubic).OnEnd(() => onComplete?.Invoke());

    private Node PutTop(string? icon)
    {
        var top = _popup.PutOnTop(new Vector2(176), 100);
        Disc.Flat(top, 176, Tone.Surface);
        Disc.Flat(top, 158, Tone.HoneySoft);
        // The chest view passes null and puts its chest on the empty disc instead.
        if (icon != null) Pictures.Icon(top, icon, 112);
        return top;
    }

    private void SetCoinsReward(int count)
    {
        // Kept as the number from which CollectX2Part1 counts up.
        _reward = count;
        _coinsRewardCounter.SetText(count);
    }

    private void HideButtons()
    {
        var buttons = _popup.Buttons;
        buttons.GetOrAdd<Group>().Interactable = false;
        buttons.GetOrAdd<Group>().AlphaTo(0, CollapseSeconds).OnEnd(() =>
        {
            // Starts with the height that the buttons have now, so that the popup does not jump,
            // and then shrinks to 0 to close the gap left by the faded buttons.
            var room = buttons.Add(new LayoutItem { Priority = 2, MinHeight = 0, PreferredHeight = buttons.Height });
            Tween.Value(buttons.Height, 0, CollapseSeconds, height => room.PreferredHeight = height, this);
        });
    }
}

/// <summary>The view of a reward in coins with a chest.</summary>
public sealed class CollectCoinsFromBoxPopupView : CollectCoinsPopupView
{
    private readonly CoinsBoxView _coinsBox;

    /// <summary>
    /// The base constructor has already set Top when the chest is put on it.
    /// </summary>
    private CollectCoinsFromBoxPopupView(Node window) : base(window, null) => _coinsBox = CoinsBoxView.Put(Top, 138);

    public static new CollectCoinsFromBoxPopupView Build(Node window) => new(window);

    protected override void PlayOpening(Action? onComplete)
    {
        // Passes null because the counter arrives after 0.5 s, before the chest is open. Only the
        // chest reports the end, so onComplete is called once.
        base.PlayOpening(null);
        _coinsBox.PlayOpen(onComplete);
    }
}
