namespace Twinsight.TodaysGoals;

/// <summary>Keeps the card of today's goals in a menu or after a win up to date.</summary>
/// <param name="provider">Null when the game has no goals: nothing is shown then.</param>
public sealed class TodaysGoalsWidgetController(ITodaysGoalsView view, TodaysGoalsUiDataProvider? provider) : AbstractWidgetController
{
    private double _nextTick;
    private bool _isShown;

    public override event Action? OnShow, OnHide;

    public override Group Group => Node.Need<Group>();

    public override Node ContentParent => Node;

    /// <param name="view">As it was put where it is needed.</param>
    /// <inheritdoc cref="TodaysGoalsWidgetController"/>
    public static TodaysGoalsWidgetController Put(ITodaysGoalsView view, TodaysGoalsUiDataProvider? provider)
    {
        var widget = view.Node.Add(new TodaysGoalsWidgetController(view, provider));
        // Whoever arranges what is around it knows from the beginning whether it will be there.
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
        provider.Data.ForgetAnimations();
        // The card goes with its window: without it, everything around would jump while that fades.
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
        // A window that never came to be seen does not hear of its end.
        if (IsDead) provider?.DataChanged -= OnDataChanged;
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
        // As long as the goals are being reached, they are what the player sees.
        if (provider?.State == TodaysGoalsWidgetState.SecretLevel && !view.IsMoving) provider.OnPlayClick();
    }
}
