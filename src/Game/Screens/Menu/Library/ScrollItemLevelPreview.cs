namespace Twinsight.Game;

/// <summary>A level's cell in a menu: shows the state of the level, and animates a recent win or a newly opened level.</summary>
public sealed class ScrollItemLevelPreview : Component, IPreviewItem
{
    // Above the keys, which are in the middle.
    private const float TipUp = 30;

    private const float StartDelay = 0.1f, HomeSeconds = 0.5f, MarkSeconds = 0.3f, TokenDelay = 0.5f;

    // How long to wait for the picture before it counts as missing. Pictures on the disk are faster.
    private const float MissingAfterSeconds = 0.5f, FadeSeconds = 0.2f, ColorSeconds = 0.4f;

    // A picture that arrives within this time appears without a fade.
    private const double NoFadeSeconds = 0.1;

    private const float RiseSeconds = 0.35f, HomeTilt = 3, HomeArc = 40;

    private readonly ILevelPreviews _previews;
    private readonly LevelCell _cell;
    private readonly Group _view;
    private readonly int _id;
    private CellDataLevelPreview? _data;
    private UnlockPremiumLevelAnimation? _burst;
    private Sequence? _show, _tokenUpdate;
    private Tween? _missingTimer, _clearTween;
    private FlyingPrint? _landingPrint;
    private double _requestedAt;
    private bool _isMissing;

    // Whether the level is still shown as locked, before it opens with an animation.
    private bool _isClosed;

    // Whether the picture is requested in colour, and whether its colours will fade into the current picture.
    private bool _inColor, _isOpening;

    private ScrollItemLevelPreview(ILevelPreviews previews, LevelCell cell, Group view)
    {
        (_previews, _cell, _view) = (previews, cell, view);
        _id = previews.RegisterItem(this);
        // Not part of the cell, so that the tooltip stays in place while the cell shakes.
        TooltipPlace = new Node("Tip", view.Node.Parent) { Offset = new Vector2(0, TipUp) };
    }

    /// <summary>The seconds from the appearance of a won level's cell until its picture has flown back to it.</summary>
    public static float LevelCompleteDuration => HomeSeconds + StartDelay;

    public Level? Level => _data?.Level;

    /// <inheritdoc cref="LevelCell.Play"/>
    public Node? Play => _cell.Play;

    /// <summary>The scale of the play icon, on a level that can be played.</summary>
    public float PlayIconScale
    {
        set => _cell.Play?.Scale = new Vector2(value);
    }

    /// <summary>The node at which a tooltip about the level points.</summary>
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
            if (item._data is { State: CellDataLevelPreview.CellState.Locked, NeedKeys: <= 0 }) cell.ShowRefusal();
            onClick(item);
        };
        // Each theme has its own colours for tinted pictures.
        item.Themed(static i =>
        {
            if (i is { _data: not null, _inColor: false }) i.RequestPicture(color: false);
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
        ShowState(data, data.InitialToken);
        RequestPicture(data.IsColoredAtFirst);
        _requestedAt = App.Current.Clock.RealNow;
        if (_cell.Picture == null) _missingTimer = Tween.Call(MissingAfterSeconds, ShowMissing, this);
        Animate(data);
        LandPrint(data);
    }

    /// <summary>Lets a print of the picture fly ahead, because the level is about to begin. Returns null while there is no picture.</summary>
    public FlyingPrint? FlyPrintAhead()
    {
        if (_cell.Picture == null || _data == null) return null;
        var print = FlyingPrint.StartFrom(_cell.Print, _cell.Picture, _data.Level.ContentUrl);
        print.FlyToMiddle(RiseSeconds);
        return print;
    }

    /// <summary>Sets the number of keys on the picture. The last key opens it, in colour if it is the next one to play.</summary>
    public void UpdateKeysCounter(int current, bool withAnimation)
    {
        if (_data is not { } data) return;
        data.KeysCurrent = current;
        if (data.NeedKeys <= 0) data.State = data.IsActiveLevel ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked;
        if (withAnimation && data.IsColored) Open();
        else
        {
            ShowState(data, data.Token);
            if (data.IsColored) RequestPicture(color: true);
        }
    }

    /// <summary>Releases the picture and stops all animations.</summary>
    public void Reset()
    {
        _missingTimer?.Stop();
        _missingTimer = null;
        _clearTween?.Stop();
        _show?.Stop();
        _tokenUpdate?.Stop();
        _burst?.Stop();
        _data = null;
        _isMissing = _isClosed = _isOpening = false;
        _previews.Release(_id);
        _cell.Picture = null;
        PlayIconScale = 1;
        ResetAnimatedValues();
    }

    /// <summary>Skips the rest of the current animations.</summary>
    public void SkipAnimations()
    {
        if (_landingPrint.IsAlive()) _landingPrint.Fade(0);
        if (_show is { IsActive: true }) ResetAnimatedValues();
        _show?.Stop();
        _burst?.Stop();
        if (_isClosed) Open();
        _tokenUpdate?.Complete();
    }

    public void SetSprite(Texture sprite, bool color)
    {
        if (_data == null || color != _inColor) return;
        bool isLate = _missingTimer != null && App.Current.Clock.RealNow > _requestedAt + NoFadeSeconds;
        _missingTimer?.Stop();
        _missingTimer = null;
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

    private void RequestPicture(bool color)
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

    /// <summary>Shows that the picture needs an internet connection. The next level doesn't show this, because it can be played without one.</summary>
    private void ShowMissing()
    {
        if (_data == null) return;
        if (_data.State == CellDataLevelPreview.CellState.Current)
        {
            // The tinted picture is shown while the coloured one is not available.
            if (_inColor && !ApplicationUtils.IsInternetConnection) RequestPicture(color: false);
            return;
        }
        if (ApplicationUtils.IsInternetConnection)
        {
            _missingTimer = Tween.Call(MissingAfterSeconds, ShowMissing, this);
            return;
        }
        _isMissing = true;
        _cell.ShowMissing();
    }

    private void Animate(CellDataLevelPreview data)
    {
        if (!data.HasPendingAnimation) return;
        // Delayed until the next frame, because a new list fills its cells twice within one frame.
        _clearTween = Tween.Call(0, data.ClearPendingAnimation, this);
        if (data.LevelCompletedJustNow) Celebrate(isStill: data.IsPaintpairMode);
        else if (data.InitialToken != data.Token) ChangeToken(IconOf(data.Token));
        if (!data.PrevLevelCompletedJustNow || data.NeedKeys > 0) return;
        if (data.IsPaintpairMode) Open();
        else StartOpenAnimation(data.PrevStageCompletedJustNow ? LevelCompleteDuration + ScrollRowStage.UnlockDuration : LevelCompleteDuration);
    }

    /// <summary>Adds the check mark and the medal to the won picture when it is back in its cell.</summary>
    private void Celebrate(bool isStill)
    {
        SetMarkScale(0);
        _show = new Sequence(this).Interval(isStill ? StartDelay : HomeSeconds + StartDelay).Call(() =>
        {
            _cell.Tick?.ScaleTo(1, MarkSeconds).Ease(Easing.OutBack);
            _cell.Token?.ScaleTo(1, MarkSeconds).Ease(Easing.OutBack);
        });
    }

    /// <summary>Lets the print of the level that was just played fly back to this cell, with its medal.</summary>
    private void LandPrint(CellDataLevelPreview data)
    {
        if (FlyingPrint.Current is not { IsFromElsewhere: true } print || print.Level != data.Level.ContentUrl) return;
        _landingPrint = print;
        print.Land(_cell.Print, HomeSeconds, () => _data == data, HomeTilt, HomeArc, () =>
        {
            _cell.Token?.Scale = Vector2.One;
            _cell.Next?.Alpha = 0;
            _cell.Next?.AlphaTo(1, FadeSeconds);
        });
        _cell.CopyTokenTo(print);
    }

    private void ChangeToken(string? icon)
    {
        if (_cell.Token is not { } token) return;
        _tokenUpdate = new Sequence(this).Interval(TokenDelay).Append(token.ScaleTo(0, 0.4).Ease(Easing.OutSine))
            .Call(() => _cell.ShowCompleted(icon))
            .Append(token.ScaleTo(1.3f, 0.27).Ease(Easing.OutQuad))
            .Append(token.ScaleTo(1, 0.2).Ease(Easing.InQuad));
    }

    /// <summary>Opens the next level after the won one has got its medal.</summary>
    private void StartOpenAnimation(float delay)
    {
        if (_data?.Level.IsPremium == true)
        {
            _burst ??= UnlockPremiumLevelAnimation.Put(_view.Node);
            _burst.PlayAnimation(delay, Open);
        }
        else _show = new Sequence(this).Interval(delay + StartDelay).Call(Open);
    }

    /// <summary>Shows the current state of the level: the picture gets its colours, and the icon to play appears.</summary>
    private void Open()
    {
        if (_data is not { } data) return;
        _isClosed = false;
        ShowState(data, data.Token);
        _cell.Next?.Alpha = 0;
        _cell.Next?.AlphaTo(1, ColorSeconds);
        if (!data.IsColored || _inColor) return;
        _isOpening = true;
        RequestPicture(color: true);
    }

    /// <summary>Resets everything that the animations change.</summary>
    private void ResetAnimatedValues()
    {
        var view = _view.Node;
        view.StopTweens();
        (view.Offset, view.Scale, view.Order, _view.Alpha) = (Vector2.Zero, Vector2.One, null, 1);
        SetMarkScale(1);
        _cell.Next?.Alpha = 1;
    }

    private void SetMarkScale(float scale)
    {
        _cell.Tick?.StopTweens();
        _cell.Token?.StopTweens();
        _cell.Tick?.Scale = new Vector2(scale);
        _cell.Token?.Scale = new Vector2(scale);
    }
}
