namespace Twinsight.Game;

/// <summary>What all status bars have in common, and what a level can say to them. Each kind overrides what it has something to show for.</summary>
public abstract class BaseStatusBar(StatusBarFrame frame) : Component
{
    // Windows have no orders of their own, so anything above this lies over them.
    private const int HighestInPlace = 3;

    private bool _hasLives;

    public StatusBarData Data { get; private set; } = new();

    public Counter CoinsCounter => frame.Coins;

    public int StarsCount => Data.ObjToFind;

    /// <summary>The time that is left; null where lives count.</summary>
    public virtual GameWindowTimer? Timer => null;

    /// <summary>The points of a combo that is shown here.</summary>
    public virtual int ComboPoints => 0;

    /// <summary>What the next find is worth.</summary>
    public virtual int ComboPointsMultiplier => 1;

    public void Init(StatusBarData data)
    {
        (Data, _hasLives) = (data, false);
        OnInit();
    }

    public void Show()
    {
        frame.Say(Data.StageText, Data.LevelText);
        if (Timer == null) frame.Pause.Node.Get<PauseButtonIconChanger>()?.SetGearIcon();
        OnShow();
    }

    /// <summary>Names what is played in another language.</summary>
    public void SayNames(string level, string stage) => frame.Say(stage, level);

    public void Hide() => OnHide();

    public void Subscribe(Action pauseAction, Action backAction)
    {
        frame.Pause.Subscribe(pauseAction);
        frame.Back.Subscribe(backAction);
    }

    /// <summary>Shows how many differences are found.</summary>
    /// <param name="useAnimation">Off for those of an earlier play.</param>
    public abstract void SetFindObjects(int count, bool useAnimation);

    /// <summary>Where in the world a find flies to; the first has the index 0.</summary>
    public abstract Vector2 GetStarPosition(int index);

    /// <inheritdoc cref="ComboGameProgressbar.Init"/>
    public virtual void BeginCombo(IComboEventsReciever events) { }

    /// <inheritdoc cref="ComboGameProgressbar.FetchPoints"/>
    public virtual void FetchPoints(Flights flights, Vector2 from) { }

    public virtual void StarWinAnimationStarPosition(int index, float animationTime) { }

    /// <summary>Puts the lives up the first time, and changes them later.</summary>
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

    /// <summary>Lifts the coins over popups that ask for them, and puts them back.</summary>
    public void SetCoinsCounterLayerOrder(int order) => CoinsCounter.Node.Order = order > HighestInPlace ? order : null;

    /// <summary>Shows makers where the level comes from.</summary>
    public void SetDebugUrlText(string url)
    {
        frame.Address.Say(Words.Plain(url));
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

/// <summary>What a status bar shows from the beginning.</summary>
public sealed record StatusBarData
{
    /// <summary>The large line.</summary>
    public string LevelText { get; init; } = "";

    /// <summary>The small one over it.</summary>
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
