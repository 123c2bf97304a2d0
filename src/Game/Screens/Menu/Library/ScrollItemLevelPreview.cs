namespace Twinsight.Game;

/// <summary>A level's cell in a menu: shows how the player stands with it, and lets what was just won or opened be seen.</summary>
public sealed class ScrollItemLevelPreview : Component, IPreviewItem
{
    // Above the keys in the middle.
    private const float TipUp = 30;

    private const float StartDelay = 0.1f, HomeSeconds = 0.5f, MarkSeconds = 0.3f, TokenDelay = 0.5f;

    // A picture on the disk is there before this.
    private const float PatienceSeconds = 0.5f, FadeSeconds = 0.2f, ColorSeconds = 0.4f;

    // Nobody has seen the cell without its picture by then.
    private const double Unseen = 0.1;

    private const float RiseSeconds = 0.35f, HomeTilt = 3, HomeArc = 40;

    private readonly ILevelPreviews _previews;
    private readonly LevelCell _cell;
    private readonly Group _view;
    private readonly int _id;
    private CellDataLevelPreview? _data;
    private UnlockPremiumLevelAnimation? _burst;
    private Sequence? _show, _tokenUpdate;
    private Tween? _patience, _news;
    private FlyingPrint? _comingHome;
    private double _asked;
    private bool _isMissing;

    // Whether the level is still shown as it was before it could be played.
    private bool _isClosed;

    // Whether the picture is asked for in its own colours, and whether they come into the one that is there.
    private bool _inColor, _isOpening;

    private ScrollItemLevelPreview(ILevelPreviews previews, LevelCell cell, Group view)
    {
        (_previews, _cell, _view) = (previews, cell, view);
        _id = previews.RegisterItem(this);
        // It stays where it is while the cell shakes its head.
        TooltipPlace = new Node("Tip", view.Node.Parent) { Offset = new Vector2(0, TipUp) };
    }

    /// <summary>From the moment at which a won level's cell is shown until it is back in its place.</summary>
    public static float LevelCompleteDuration => HomeSeconds + StartDelay;

    public Level? Level => _data?.Level;

    /// <inheritdoc cref="LevelCell.Play"/>
    public Node? Play => _cell.Play;

    /// <summary>How large the play sign is on a level that can be played.</summary>
    public float Breath
    {
        set => _cell.Play?.Scale = new Vector2(value);
    }

    /// <summary>What a bubble about the level points to.</summary>
    public Node TooltipPlace { get; }

    public static ScrollItemLevelPreview Put(Node parent, ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick)
    {
        var node = new Node("Level", parent);
        var cell = LevelCell.Put(node);
        cell.Node.Stretch();
        var item = node.Add(new ScrollItemLevelPreview(previews, cell, cell.Node.Add(new Group())));
        cell.Button.Button.Clicked += () =>
        {
            if (item.Level is not { } level) return;
            previews.PreloadPackWithLeveUrl(level.ContentUrl);
            if (item._data is { State: CellDataLevelPreview.CellState.Locked, NeedKeys: <= 0 }) cell.Refuse();
            onClick(item);
        };
        // Each theme has inks of its own.
        item.Themed(static i =>
        {
            if (i is { _data: not null, _inColor: false }) i.Ask(color: false);
        });
        return item;
    }

    public void SetData(CellDataLevelPreview data)
    {
        Reset();
        _data = data;
        (_cell.Number, _cell.HasCrown) = (data.Level.Index + 1, data.Level.IsPremium);
        _isClosed = data.IsClosedAtFirst;
        _cell.Button.Interactable = data.IsInteractable && (data.State != CellDataLevelPreview.CellState.Completed || data.IsReplayable);
        ShowState(data, data.TokenAtFirst);
        Ask(data.IsColoredAtFirst);
        _asked = App.Current.Clock.RealNow;
        if (_cell.Picture == null) _patience = Tween.Call(PatienceSeconds, ShowMissing, this);
        Animate(data);
        TakeHome(data);
    }

    /// <summary>The level is about to begin, and its print goes ahead; null while there is no picture.</summary>
    public FlyingPrint? LetPrintRise()
    {
        if (_cell.Picture == null || _data == null) return null;
        var print = FlyingPrint.Rise(_cell.Print, _cell.Picture, _data.Level.ContentUrl);
        print.ToMiddle(RiseSeconds);
        return print;
    }

    /// <summary>Shows keys that were laid on the picture. With the last one it opens, in colour if it is the next to play.</summary>
    public void UpdateKeysCounter(int current, bool withAnimation)
    {
        if (_data is not { } data) return;
        data.KeysCurrent = current;
        if (data.NeedKeys <= 0) data.State = data.IsActiveLevel ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked;
        if (withAnimation && data.IsColored) Open();
        else
        {
            ShowState(data, data.Token);
            if (data.IsColored) Ask(color: true);
        }
    }

    /// <summary>Lets go of the picture and of everything that moves.</summary>
    public void Reset()
    {
        _patience?.Stop();
        _patience = null;
        _news?.Stop();
        _show?.Stop();
        _tokenUpdate?.Stop();
        _burst?.Stop();
        _data = null;
        _isMissing = _isClosed = _isOpening = false;
        _previews.Release(_id);
        _cell.Picture = null;
        Breath = 1;
        ComeToRest();
    }

    /// <summary>Leaves out the rest of what is just being celebrated.</summary>
    public void FinishShow()
    {
        if (_comingHome.IsAlive()) _comingHome.Fade(0);
        if (_show is { IsActive: true }) ComeToRest();
        _show?.Stop();
        _burst?.Stop();
        if (_isClosed) Open();
        _tokenUpdate?.Complete();
    }

    public void SetSprite(Texture sprite, bool color)
    {
        if (_data == null || color != _inColor) return;
        bool isLate = _patience != null && App.Current.Clock.RealNow > _asked + Unseen;
        _patience?.Stop();
        _patience = null;
        if (_isOpening)
        {
            _isOpening = false;
            _cell.ColorIn(sprite, ColorSeconds);
            return;
        }
        _cell.Picture = sprite;
        _cell.FadeIn(isLate ? FadeSeconds : 0);
        if (!_isMissing) return;
        _isMissing = false;
        ShowState(_data, _data.Token);
    }

    protected override void OnDisable() => Reset();

    protected override void OnDestroy() => _previews.UnregisterItem(_id);

    private static string? IconOf(TokenType token) => token == TokenType.None ? null : TokenIcons.Of(token);

    private void Ask(bool color)
    {
        _inColor = color;
        if (_data != null) _previews.GetSprite(_id, _data.Level.ContentUrl, color);
    }

    private void ShowState(CellDataLevelPreview data, TokenType token)
    {
        _cell.Button.Button.IsMain = data.State == CellDataLevelPreview.CellState.Current && !data.Level.IsPremium && data.NeedKeys <= 0;
        if (data.State == CellDataLevelPreview.CellState.Completed) _cell.ShowCompleted(IconOf(token));
        else if (data.NeedKeys > 0) _cell.ShowKeys(data.KeysCurrent, data.KeysTotal, data.IsActiveLevel);
        else if (data.State == CellDataLevelPreview.CellState.Locked || _isClosed) _cell.ShowLocked();
        else if (data.IsPurchased) _cell.ShowCurrent((int)MathF.Round(data.LevelProgress * 100));
        else _cell.ShowOffer(data.Price);
    }

    /// <summary>Says that the picture can't come without the internet. The next level can be played without one.</summary>
    private void ShowMissing()
    {
        if (_data == null) return;
        if (_data.State == CellDataLevelPreview.CellState.Current)
        {
            // It shows itself in inks as long as its colours can't come.
            if (_inColor && !ApplicationUtils.IsInternetConnection) Ask(color: false);
            return;
        }
        if (ApplicationUtils.IsInternetConnection)
        {
            _patience = Tween.Call(PatienceSeconds, ShowMissing, this);
            return;
        }
        _isMissing = true;
        _cell.ShowMissing();
    }

    private void Animate(CellDataLevelPreview data)
    {
        if (!data.HasNews) return;
        // Told in the next frame: a list that appears is filled twice within this one.
        _news = Tween.Call(0, data.ForgetNews, this);
        if (data.LevelCompletedJustNow) Celebrate(isStill: data.IsPaintpairMode);
        else if (data.TokenAtFirst != data.Token) ChangeToken(IconOf(data.Token));
        if (!data.PrevLevelCompletedJustNow || data.NeedKeys > 0) return;
        if (data.IsPaintpairMode) Open();
        else StartOpenAnimation(data.PrevStageCompletedJustNow ? LevelCompleteDuration + ScrollRowStage.UnlockDuration : LevelCompleteDuration);
    }

    /// <summary>The won picture gets its marks as soon as it is back in its place.</summary>
    private void Celebrate(bool isStill)
    {
        SetMarks(0);
        _show = new Sequence(this).Interval(isStill ? StartDelay : HomeSeconds + StartDelay).Call(() =>
        {
            _cell.Tick?.ScaleTo(1, MarkSeconds).Ease(Easing.OutBack);
            _cell.Token?.ScaleTo(1, MarkSeconds).Ease(Easing.OutBack);
        });
    }

    /// <summary>The print of the level that the player comes from flies home, its token with it.</summary>
    private void TakeHome(CellDataLevelPreview data)
    {
        if (FlyingPrint.Current is not { IsFromElsewhere: true } print || print.Level != data.Level.ContentUrl) return;
        _comingHome = print;
        print.Land(_cell.Print, HomeSeconds, () => _data == data, HomeTilt, HomeArc, () =>
        {
            _cell.Token?.Scale = Vector2.One;
            _cell.Next?.Alpha = 0;
            _cell.Next?.AlphaTo(1, FadeSeconds);
        });
        _cell.LendToken(print);
    }

    private void ChangeToken(string? icon)
    {
        if (_cell.Token is not { } token) return;
        _tokenUpdate = new Sequence(this).Interval(TokenDelay).Append(token.ScaleTo(0, 0.4).Ease(Easing.OutSine))
            .Call(() => _cell.ShowCompleted(icon))
            .Append(token.ScaleTo(1.3f, 0.27).Ease(Easing.OutQuad))
            .Append(token.ScaleTo(1, 0.2).Ease(Easing.InQuad));
    }

    /// <summary>The level that comes next waits until the won one has its marks.</summary>
    private void StartOpenAnimation(float delay)
    {
        if (_data?.Level.IsPremium == true)
        {
            _burst ??= UnlockPremiumLevelAnimation.Put(_view.Node);
            _burst.PlayAnimation(delay, Open);
        }
        else _show = new Sequence(this).Interval(delay + StartDelay).Call(Open);
    }

    /// <summary>Lets the level be seen as it is now: it gets its colours, and what says that it can be played.</summary>
    private void Open()
    {
        if (_data is not { } data) return;
        _isClosed = false;
        ShowState(data, data.Token);
        _cell.Next?.Alpha = 0;
        _cell.Next?.AlphaTo(1, ColorSeconds);
        if (!data.IsColored || _inColor) return;
        _isOpening = true;
        Ask(color: true);
    }

    /// <summary>Everything as it is when nothing moves.</summary>
    private void ComeToRest()
    {
        var view = _view.Node;
        view.StopTweens();
        (view.Offset, view.Scale, view.Order, _view.Alpha) = (Vector2.Zero, Vector2.One, null, 1);
        SetMarks(1);
        _cell.Next?.Alpha = 1;
    }

    private void SetMarks(float scale)
    {
        _cell.Tick?.StopTweens();
        _cell.Token?.StopTweens();
        _cell.Tick?.Scale = new Vector2(scale);
        _cell.Token?.Scale = new Vector2(scale);
    }
}
