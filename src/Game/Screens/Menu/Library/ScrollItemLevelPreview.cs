namespace Twinsight.Game;

/// <summary>A level's cell in a menu: shows how the player stands with it, and lets what was just won or opened be seen.</summary>
public sealed class ScrollItemLevelPreview : Component, IPreviewItem
{
    private const float LockRadius = 30, StartDelay = 0.1f, MoveSeconds = 1, MarkSeconds = 0.8f, LockSeconds = 0.5f, TokenDelay = 0.5f;

    // A picture on the disk is there before this.
    private const float PatienceSeconds = 0.5f, FadeSeconds = 0.2f, ColorSeconds = 1;

    private readonly ILevelPreviews _previews;
    private readonly LevelCell _cell;
    private readonly Group _view;
    private readonly int _id;
    private CellDataLevelPreview? _data;
    private UnlockPremiumLevelAnimation? _burst;
    private Sequence? _show, _tokenUpdate;
    private Tween? _patience, _news;
    private bool _isMissing, _awaitsPicture;

    private ScrollItemLevelPreview(ILevelPreviews previews, LevelCell cell, Group view)
    {
        (_previews, _cell, _view) = (previews, cell, view);
        _id = previews.RegisterItem(this);
        TooltipPlace = new Node("Tip", view.Node) { Offset = new Vector2(0, LockRadius) };
    }

    /// <summary>From the moment at which a won level's cell is shown until it has arrived with all its marks.</summary>
    public static float LevelCompleteDuration => StartDelay + MoveSeconds + MarkSeconds;

    public Level? Level => _data?.Level;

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
            onClick(item);
        };
        return item;
    }

    public void SetData(CellDataLevelPreview data)
    {
        Reset();
        _data = data;
        _cell.HasCrown = data.Level.IsPremium;
        _cell.Button.Interactable = data.IsInteractable && (data.State != CellDataLevelPreview.CellState.Completed || data.IsReplayable);
        ShowState(data, data.LevelCompletedJustNow ? data.Token : data.OldToken ?? data.Token);
        _previews.GetSprite(_id, data.Level.ContentUrl, data.IsColored);
        if (_cell.Picture == null) _patience = Tween.Call(PatienceSeconds, ShowMissing, this);
        Animate(data);
    }

    /// <summary>Shows keys that were laid on the picture. With the last one it opens, in colour if it is the next to play.</summary>
    public void UpdateKeysCounter(int current, bool withAnimation)
    {
        if (_data is not { } data) return;
        data.KeysCurrent = current;
        if (data.NeedKeys <= 0) data.State = data.IsActiveLevel ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked;
        ShowState(data, data.Token);
        if (!data.IsColored) return;
        _previews.GetSprite(_id, data.Level.ContentUrl, color: true);
        if (!withAnimation) return;
        OpenInColor();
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
        _isMissing = _awaitsPicture = false;
        _previews.Release(_id);
        _cell.Picture = null;
        ComeToRest();
    }

    /// <summary>Leaves out the rest of what is just being celebrated.</summary>
    public void FinishShow()
    {
        if (_show is { IsActive: true }) ComeToRest();
        _show?.Stop();
        _tokenUpdate?.Complete();
    }

    public void SetSprite(Texture sprite, bool color)
    {
        if (_data == null || color != _data.IsColored) return;
        bool isLate = _patience != null;
        _patience?.Stop();
        _cell.Picture = sprite;
        if (_awaitsPicture) _show?.Complete();
        else _cell.FadeIn(isLate ? FadeSeconds : 0);
        if (!_isMissing) return;
        _isMissing = false;
        ShowState(_data, _data.Token);
    }

    protected override void OnDisable() => Reset();

    protected override void OnDestroy() => _previews.UnregisterItem(_id);

    private static string? IconOf(TokenType token) => token == TokenType.None ? null : TokenFlyObject.IconOf(token);

    private void ShowState(CellDataLevelPreview data, TokenType token)
    {
        _cell.Button.Button.IsMain = data.State == CellDataLevelPreview.CellState.Current && !data.Level.IsPremium && data.NeedKeys <= 0;
        if (data.State == CellDataLevelPreview.CellState.Completed) _cell.ShowCompleted(IconOf(token));
        else if (data.NeedKeys > 0) _cell.ShowKeys(data.KeysCurrent, data.KeysTotal, data.IsActiveLevel);
        else if (data.State == CellDataLevelPreview.CellState.Current)
            _cell.ShowCurrent((int)MathF.Round(data.LevelProgress * 100), !data.IsPurchased, data.IsPaintpairMode);
        else _cell.ShowLocked();
    }

    /// <summary>Says that the picture can't come without the internet. The next level can be played without one.</summary>
    private void ShowMissing()
    {
        if (_data == null || _data.State == CellDataLevelPreview.CellState.Current) return;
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
        else if (data.OldToken != null) ChangeToken(IconOf(data.Token));
        if (!data.PrevLevelCompletedJustNow || data.NeedKeys > 0) return;
        if (data.IsPaintpairMode) OpenInColor();
        else OpenAfter(data.PrevStageCompletedJustNow ? LevelCompleteDuration + ScrollRowStage.UnlockDuration : LevelCompleteDuration);
    }

    private void OpenInColor()
    {
        _cell.ColorIn(ColorSeconds);
        OpenAfter(0);
    }

    /// <summary>The won picture comes from the middle of the screen to its place in the album, and gets its marks there.</summary>
    /// <param name="isStill">It is in the middle already, and only gets its marks.</param>
    private void Celebrate(bool isStill)
    {
        SetMarks(0);
        if (isStill || _cell.Picture != null)
        {
            Arrive(isStill);
            return;
        }
        // An empty card that flies home is nothing to celebrate.
        (_awaitsPicture, _view.Alpha) = (true, 0);
        _show = new Sequence(this).Interval(PatienceSeconds);
        _show.OnEnd(() =>
        {
            _awaitsPicture = false;
            Arrive(isStill: false);
        });
    }

    private void Arrive(bool isStill)
    {
        _show = new Sequence(this).Interval(StartDelay);
        if (!isStill) FlyIn(_show);
        _show.Call(() =>
        {
            _cell.Tick?.ScaleTo(1, MarkSeconds).Ease(Easing.OutBack);
            _cell.Token?.ScaleTo(1, MarkSeconds).Ease(Easing.OutBack);
        });
    }

    private void FlyIn(Sequence show)
    {
        _view.Alpha = 0;
        var view = _view.Node;
        show.Call(() =>
        {
            // Over the other cells as long as it moves.
            view.Order = 1;
            (view.Position, view.Scale) = (App.Current.Screen.Size / 2, new Vector2(1.5f));
            _view.Alpha = 1;
            view.OffsetTo(Vector2.Zero, MoveSeconds).Ease(Easing.InOutCubic);
            view.ScaleTo(1, MoveSeconds).Ease(Easing.InOutCubic);
        }).Interval(MoveSeconds).Call(() => view.Order = null);
    }

    private void ChangeToken(string? icon)
    {
        if (_cell.Token is not { } token) return;
        _tokenUpdate = new Sequence(this).Interval(TokenDelay).Append(token.ScaleTo(0, 0.4).Ease(Easing.OutSine))
            .Call(() => _cell.ShowCompleted(icon))
            .Append(token.ScaleTo(1.3f, 0.27).Ease(Easing.OutQuad))
            .Append(token.ScaleTo(1, 0.2).Ease(Easing.InQuad));
    }

    /// <summary>The lock of the level that comes next is opened.</summary>
    private void OpenAfter(float delay)
    {
        if (_cell.Next is not { } next || _cell.OpeningLock is not { } closed) return;
        next.Alpha = 0;
        closed.Node.Active = true;
        if (_data?.Level.IsPremium == true)
        {
            _burst ??= UnlockPremiumLevelAnimation.Put(_view.Node);
            _burst.PlayAnimation(delay, () => Open(next, closed, 0));
        }
        else Open(next, closed, delay);
    }

    private void Open(Group next, Group closed, float delay) => _show = new Sequence(this).Interval(delay + StartDelay)
        .Append(closed.AlphaTo(0, 0.4).Ease(Easing.InExpo))
        .Join(closed.Node.ScaleTo(0, LockSeconds).Ease(Easing.InBack))
        .Append(next.AlphaTo(1, LockSeconds));

    /// <summary>Everything as it is when nothing moves.</summary>
    private void ComeToRest()
    {
        var view = _view.Node;
        view.StopTweens();
        (view.Offset, view.Scale, view.Order, _view.Alpha) = (Vector2.Zero, Vector2.One, null, 1);
        SetMarks(1);
        _cell.Next?.Alpha = 1;
        if (_cell.OpeningLock is not { } closed) return;
        (closed.Alpha, closed.Node.Scale, closed.Node.Active) = (1, Vector2.One, false);
    }

    private void SetMarks(float scale)
    {
        _cell.Tick?.StopTweens();
        _cell.Token?.StopTweens();
        _cell.Tick?.Scale = new Vector2(scale);
        _cell.Token?.Scale = new Vector2(scale);
    }
}
