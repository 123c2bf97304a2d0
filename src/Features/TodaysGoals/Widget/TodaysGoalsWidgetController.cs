namespace Twinsight.TodaysGoals;

/// <summary>Keeps a view of today's goals up to date, in a menu or after a win.</summary>
/// <param name="provider">Provides the goals; null if the game has none, so that nothing is shown.</param>
public sealed class TodaysGoalsWidgetController(ITodaysGoalsView view, TodaysGoalsUiDataProvider? provider) : AbstractWidgetController
{
    private double _nextTick;
    private bool _isShown;

    public override event Action? OnShow, OnHide;

    public override Group Group => Node.GetOrAdd<Group>();

    public override Node ContentParent => Node;

    /// <param name="view">The view, which has already been added to its parent.</param>
    /// <inheritdoc cref="TodaysGoalsWidgetController"/>
    public static TodaysGoalsWidgetController Put(ITodaysGoalsView view, TodaysGoalsUiDataProvider? provider)
    {
        var widget = view.Node.Add(new TodaysGoalsWidgetController(view, provider));
        // The layout around the view must know from the start whether it will be visible.
        if (!widget.GetWidgetStateOnShow()) view.Hide();
        return widget;
    }

    public override bool IsMoving => view.IsMoving;

    public override void Init() { }

    public override bool GetWidgetStateOnShow() => provider?.State is not (null or TodaysGoalsWidgetState.Hidden);

    public override void Subscribe() => view.Button?.Subscribe(OnPlayButtonClick);

    public override void Unsubscribe() => view.Button?.Unsubscribe(OnPlayButtonClick);

    public override void Show()
    {
        if (_isShown || provider == null) return;
        _isShown = true;
        provider.DataChanged += OnDataChanged;
        SetWidgetState(animated: false);
    }

    public override void Hide()
    {
        if (!_isShown || provider == null) return;
        _isShown = false;
        provider.DataChanged -= OnDataChanged;
        provider.Data.MarkProgressAsShown();
        // The view stays visible until its window has closed. Otherwise, the layout would jump while the window fades out.
        OnHide?.Invoke();
    }

    protected override void OnUpdate()
    {
        double now = App.Current.Clock.RealNow;
        if (now < _nextTick || provider == null) return;
        _nextTick = now + 1;
        view.TimeLeft = provider.TimeLeft;
    }

    private void OnDataChanged()
    {
        // Hide is not called for a window that was never shown.
        if (IsDestroyed) provider?.DataChanged -= OnDataChanged;
        else SetWidgetState(animated: true);
    }

    private void SetWidgetState(bool animated)
    {
        if (provider == null) return;
        var (state, model) = (provider.State, provider.Data);
        provider.SendAnalyticsOnShowEvents();
        // Only the secret level can be played.
        view.Button?.Interactable = state == TodaysGoalsWidgetState.SecretLevel;
        if (state == TodaysGoalsWidgetState.Hidden)
        {
            view.Hide();
            OnHide?.Invoke();
            return;
        }
        if (state == TodaysGoalsWidgetState.Completed) view.SetCompletedState(provider.CompletedLevelsForToday, provider.SecretLevelsPerDayCount, animated);
        else if (state == TodaysGoalsWidgetState.Goals || model.IsNeedAnimation)
            view.SetGoalsState(model, animated, () => SetSecretLevelState(animated: false, afterGoals: true));
        else SetSecretLevelState(animated, afterGoals: false);
        _nextTick = 0;
        OnShow?.Invoke();
    }

    private void SetSecretLevelState(bool animated, bool afterGoals)
    {
        if (provider != null)
            view.SetSecretLevelState(provider.CompletedLevelsForToday, provider.SecretLevelsPerDayCount, provider.ProgressForToday > 0, animated, afterGoals);
    }

    private void OnPlayButtonClick()
    {
        // During the animation, the player still sees the goals.
        if (provider?.State == TodaysGoalsWidgetState.SecretLevel && !view.IsMoving) provider.OnPlayClick();
    }
}
