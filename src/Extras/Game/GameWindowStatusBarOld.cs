namespace Twinsight.Game.Components;

/// <summary>A status bar that is told everything piece by piece, one class for levels with a clock and with lives, as the first screens had it.</summary>
/// <remarks>Only the gallery shows it. The game's screen has a <see cref="BaseStatusBar"/> for each kind of level.</remarks>
public class GameWindowStatusBarOld(StatusBarFrame frame, GameWindowStatusBarOld.StatusBarType type, BaseStatusBar bar) : Component
{
    private const int MostStarsWithName = 10;

    private string _levelName = "", _additionalText = "";
    private int _stars;

    public enum StatusBarType { Default, LivesMode }

    public static GameWindowStatusBarOld Put(StatusBarFrame frame, StatusBarType type)
    {
        BaseStatusBar bar = type == StatusBarType.Default ? DefaultStatusBar.Put(frame) : LivesStatusBar.Put(frame);
        return bar.Node.Add(new GameWindowStatusBarOld(frame, type, bar));
    }

    public void Subscribe(Action pauseAction, Action backAction) => bar.Subscribe(pauseAction, backAction);

    /// <summary>Many stars leave no room for a name.</summary>
    /// <param name="additionalText">A smaller line over it.</param>
    public void SetLevelName(string value, string additionalText = "")
    {
        (_levelName, _additionalText) = (value, additionalText);
        frame.Say(additionalText, type == StatusBarType.Default && _stars > MostStarsWithName ? "" : value);
    }

    /// <summary>Puts the stars up, once until <see cref="Clear"/>.</summary>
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

/// <summary>The same under another name, which some screens know.</summary>
public sealed class GameWindowStatusBarCopy(StatusBarFrame frame, GameWindowStatusBarOld.StatusBarType type, BaseStatusBar bar)
    : GameWindowStatusBarOld(frame, type, bar);
