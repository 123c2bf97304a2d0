namespace Twinsight.Game.Components;

/// <summary>The old status bar: one class for levels with a timer and for levels with lives, with a method for each value.</summary>
/// <remarks>Used only in the gallery. The game has a <see cref="BaseStatusBar"/> for each kind of level.</remarks>
public class GameWindowStatusBarOld(StatusBarFrame frame, GameWindowStatusBarOld.StatusBarType type, BaseStatusBar bar) : Component
{
    private const int MaxStarsWithName = 10;

    private string _levelName = "", _additionalText = "";
    private int _stars;

    public enum StatusBarType { Default, LivesMode }

    public static GameWindowStatusBarOld Put(StatusBarFrame frame, StatusBarType type)
    {
        BaseStatusBar bar = type == StatusBarType.Default ? DefaultStatusBar.Put(frame) : LivesStatusBar.Put(frame);
        return bar.Node.Add(new GameWindowStatusBarOld(frame, type, bar));
    }

    public void Subscribe(Action pauseAction, Action backAction) => bar.Subscribe(pauseAction, backAction);

    /// <summary>Sets the level's name, which is hidden if there are too many stars.</summary>
    /// <param name="additionalText">A smaller line above the name.</param>
    public void SetLevelName(string value, string additionalText = "")
    {
        (_levelName, _additionalText) = (value, additionalText);
        frame.ShowNames(additionalText, type == StatusBarType.Default && _stars > MaxStarsWithName ? "" : value);
    }

    /// <summary>Creates the stars; ignored if there already are some, until <see cref="Clear"/> is called.</summary>
    public void CreateStars(int count)
    {
        if (_stars > 0) return;
        _stars = count;
        bar.Init(new StatusBarData { ObjToFind = count });
        bar.Show();
        SetLevelName(_levelName, _additionalText);
    }

    public void Clear()
    {
        bar.Hide();
        _stars = 0;
    }

    public void SetMode(bool isActiveTimer, bool isActiveCoins)
    {
        bar.SetTimerMode(isActiveTimer);
        frame.Coins.Node.Active = isActiveCoins;
    }

    public void CreateLives(int lives) => bar.SetLives(lives, lives);

    public void SetLives(int lives) => bar.SetLives(lives, lives);

    public void SetCoinsCount(int count) => bar.SetCoins(count);

    public void SetCoinsCounterLayerOrder(int order) => bar.SetCoinsCounterLayerOrder(order);

    public void SetFindedObjects(int count) => bar.SetFindObjects(count, useAnimation: false);

    public void SetTime(float seconds) => bar.Timer?.SetTime(seconds);
}

/// <summary>A <see cref="GameWindowStatusBarOld"/> under a second class name, which some screens use.</summary>
public sealed class GameWindowStatusBarCopy(StatusBarFrame frame, GameWindowStatusBarOld.StatusBarType type, BaseStatusBar bar)
    : GameWindowStatusBarOld(frame, type, bar);
