namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of popups with several pages. Players turn the pages by swiping or with a button, and the back key returns to the previous page.</summary>
public abstract class SlidedPopUpVc<T>(SlidedPopUpParts parts) : AbstractWindowViewController, IOpen<T> where T : PagesSettings
{
    private const float SlideSeconds = 0.33f;

    private readonly List<(int Id, Node Page)> _activePages = [];
    private T? _uiScreenSettings;
    private Tween? _scrollAnimation;
    private Vector2 _slideContentStartPosition;
    private int _currentSlideIndex;
    private bool _isAborted;

    public SlidedPopUpParts Parts { get; } = parts;

    /// <summary>The minimum distance of a drag that turns the page. After a shorter one, the page slides back.</summary>
    protected virtual float MinDragDistance => 0;

    protected virtual bool IsSettingsValid => _uiScreenSettings != null;

    protected bool IsFirst => _currentSlideIndex == 0;

    private bool IsLast => _currentSlideIndex >= _activePages.Count - 1;

    public virtual void Open(T value)
    {
        _uiScreenSettings = value;
        OnOpen();
    }

    /// <summary>Shows a page without an animation.</summary>
    public void Snap(int index)
    {
        UiTweenUtils.SafeKill(_scrollAnimation);
        SetPage(index, index);
        Parts.Strip.Offset = PlaceOf(index);
    }

    protected virtual void ClosePopUp() => _manager.Back();

    /// <summary>Called for the back key. On the first page it has no effect.</summary>
    protected virtual void GoBack() => GoToPrevious();

    protected virtual void OnOpen() { }

    /// <summary>Plays the click sound when the player turns the page by swiping or with the back key. The button plays its sound itself.</summary>
    protected virtual void RequestButtonSound() => ClickSound.Play();

    /// <summary>Reports that a page is shown, and which page was shown before. Both numbers start with 1.</summary>
    protected abstract void SendOnBoardingStep(int stepNumber, int fromPage);

    protected override void ShowLogic(Action? onComplete)
    {
        if (IsSettingsValid) BuildPages();
        _currentSlideIndex = 0;
        Parts.Dots.Show(_activePages.Count, 0);
        Parts.UpdateButtonText(!IsLast);
        // The slide to the last page may still have been running when the popup was closed.
        UiTweenUtils.SafeKill(_scrollAnimation);
        Parts.Strip.Offset = Vector2.Zero;
        base.ShowLogic(onComplete);
    }

    protected override void AfterHide()
    {
        base.AfterHide();
        // This method is also called when another popup covers this one, which then stays open.
        if (!IsShown) _uiScreenSettings = null;
    }

    protected override void OnSubscribe()
    {
        Parts.ActiveButton.Subscribe(OnNextClicked);
        Parts.Drag.DragStarted += BeginDrag;
        Parts.Drag.DragEnded += EndDrag;
        _manager.OnEscape = GoBack;
    }

    protected override void OnUnsubscribe()
    {
        Parts.Drag.DragStarted -= BeginDrag;
        Parts.Drag.DragEnded -= EndDrag;
    }

    protected override void OnDestroy()
    {
        UiTweenUtils.SafeKill(_scrollAnimation, complete: true);
        base.OnDestroy();
    }

    /// <summary>Creates missing pages and destroys those that are no longer needed. Pages with the same id are kept.</summary>
    private void BuildPages()
    {
        var wanted = _uiScreenSettings?.Pages.Pages ?? [];
        foreach (var (_, page) in _activePages.FindAll(p => !wanted.Exists(w => w.Id == p.Id))) page.DestroyNow();
        _activePages.RemoveAll(static p => p.Page.IsDestroyed);
        foreach (var entry in wanted)
        {
            if (_activePages.Exists(p => p.Id == entry.Id)) continue;
            var page = entry.Page.Create(Parts.Strip);
            page.Size = Parts.View.Size;
            _activePages.Add((entry.Id, page));
        }
    }

    private void BeginDrag()
    {
        _isAborted = _scrollAnimation is { IsPlaying: true };
        UiTweenUtils.SafeKill(_scrollAnimation);
        _slideContentStartPosition = Parts.Strip.Offset;
    }

    private void EndDrag()
    {
        float way = Parts.Strip.Offset.X - _slideContentStartPosition.X;
        if (MathF.Abs(way) < MinDragDistance) SlideTo(_currentSlideIndex);
        else if (way > 0) GoToPrevious();
        else if (way < 0) GoToNext();
        else if (_isAborted) MoveTo(_currentSlideIndex, _currentSlideIndex);
        _slideContentStartPosition = Vector2.Zero;
    }

    private void OnNextClicked()
    {
        if (IsLast) ClosePopUp();
        else MoveTo(_currentSlideIndex + 1, _currentSlideIndex);
    }

    private void GoToNext() => GoBy(1, isPossible: !IsLast);

    private void GoToPrevious() => GoBy(-1, isPossible: !IsFirst);

    private void GoBy(int step, bool isPossible)
    {
        int from = _currentSlideIndex;
        if (isPossible)
        {
            RequestButtonSound();
            MoveTo(from + step, from);
        }
        else if (_isAborted)
        {
            MoveTo(from, from);
        }
        else
        {
            // There is no page in this direction, so slide back.
            SlideTo(from);
        }
    }

    private void MoveTo(int index, int from)
    {
        SetPage(index, from);
        SlideTo(index);
    }

    private void SlideTo(int index)
    {
        Vector2 start = Parts.Strip.Offset, end = PlaceOf(index);
        UiTweenUtils.SafeKill(_scrollAnimation);
        _scrollAnimation = Tween.Value(0, 1, SlideSeconds, part => Parts.Strip.Offset = Vector2.Lerp(start, end, part), this)
            .Ease(Easing.OutQuad).InRealTime().OnEnd(() => _scrollAnimation = null);
    }

    private void SetPage(int index, int from)
    {
        _currentSlideIndex = index;
        Parts.Dots.Show(_activePages.Count, index, animated: index != from);
        Parts.UpdateButtonText(!IsLast);
        SendOnBoardingStep(index + 1, from + 1);
    }

    private Vector2 PlaceOf(int index)
    {
        float left = 0;
        for (int i = 0; i < index; i++) left += _activePages[i].Page.Width + SlidedPopUpParts.PageGap;
        return new Vector2(-left, 0);
    }
}
