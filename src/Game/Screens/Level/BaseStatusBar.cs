namespace Twinsight.Game;

/// <summary>The base of all status bars of a level. Each kind overrides the methods for what it can show.</summary>
public abstract class BaseStatusBar(StatusBarFrame frame) : Component
{
    // Windows have no drawing order of their own, so a higher order than this lies in front of them.
    private const int MaxWindowOrder = 3;

    private bool _hasLives;

    public StatusBarData Data { get; private set; } = new();

    public Counter CoinsCounter => frame.Coins;

    public int StarsCount => Data.ObjToFind;

    /// <summary>The clock with the remaining time; null in levels with lives.</summary>
    public virtual GameWindowTimer? Timer => null;

    /// <summary>The points of the combo shown in this bar; 0 without a combo.</summary>
    public virtual int ComboPoints => 0;

    /// <summary>The number of points for the next find.</summary>
    public virtual int ComboPointsMultiplier => 1;

    public void Init(StatusBarData data)
    {
        (Data, _hasLives) = (data, false);
        OnInit();
    }

    public void Show()
    {
        frame.ShowNames(Data.StageText, Data.LevelText);
        if (Timer == null) frame.Pause.Node.Get<PauseButtonIconChanger>()?.SetGearIcon();
        OnShow();
    }

    /// <summary>Shows the names of level and stage after a change of the language.</summary>
    public void ShowNames(string level, string stage) => frame.ShowNames(stage, level);

    public void Hide() => OnHide();

    public void Subscribe(Action pauseAction, Action backAction)
    {
        frame.Pause.Subscribe(pauseAction);
        frame.Back.Subscribe(backAction);
    }

    /// <summary>Shows the number of differences found.</summary>
    /// <param name="useAnimation">False for differences found before the level was interrupted.</param>
    public abstract void SetFindObjects(int count, bool useAnimation);

    /// <summary>Returns the world position to which the star of a find flies. The first find has the index 0.</summary>
    public abstract Vector2 GetStarPosition(int index);

    /// <inheritdoc cref="ComboGameProgressbar.Init"/>
    public virtual void SubscribeToCombo(IComboEventsReciever events) { }

    /// <inheritdoc cref="ComboGameProgressbar.FlyNewPoints"/>
    public virtual void FlyNewPoints(FlyingStars flyingStars, Vector2 from) { }

    public virtual void StarWinAnimationStarPosition(int index, float animationTime) { }

    /// <summary>Creates the lives on the first call, and updates them later.</summary>
    public void SetLives(int lives, int total)
    {
        if (_hasLives) OnSetLives(lives);
        else OnCreateLives(lives, total);
        _hasLives = true;
    }

    public void SetCoins(int count)
    {
        if (CoinsCounter.Node.Active) CoinsCounter.Value = count;
        else CoinsCounter.Show(count);
    }

    public void SetTimerMode(bool isTimerActive)
    {
        CoinsCounter.Node.Active = Data.IsCoinsMode;
        OnSetTimerMode(isTimerActive);
    }

    /// <summary>Moves the coins in front of popups that ask for coins, and back.</summary>
    public void SetCoinsCounterLayerOrder(int order) => CoinsCounter.Node.Order = order > MaxWindowOrder ? order : null;

    /// <summary>Shows the address of the level, for developers.</summary>
    public void SetDebugUrlText(string url)
    {
        frame.Address.SetText(Words.Plain(url));
        SetDebugActive(true);
    }

    public void SetDebugActive(bool isActive) => frame.Address.Node.Active = isActive;

    public void SetZendeskUnreadMessageCount(int count) => frame.Messages.Count = Math.Max(0, count);

    protected virtual void OnInit() { }

    protected virtual void OnShow() { }

    protected virtual void OnHide() { }

    protected virtual void OnSetTimerMode(bool isTimerActive) { }

    protected virtual void OnCreateLives(int count, int total) { }

    protected virtual void OnSetLives(int count) { }
}

/// <summary>The initial content of a status bar.</summary>
public sealed record StatusBarData
{
    /// <summary>The large line of text.</summary>
    public string LevelText { get; init; } = "";

    /// <summary>The small line above the large one.</summary>
    public string StageText { get; init; } = "";

    public int ObjToFind { get; init; }

    public bool IsCoinsMode { get; init; }
}

/// <summary>The kinds of status bars.</summary>
public enum GameWindowStatusBar
{
    /// <summary>Stars and a clock.</summary>
    Default,
    /// <summary>Stars and hearts.</summary>
    Lives,
    ComboWithCounter,
    ComboWithoutCounter,
    ComboWithTimer,
}
