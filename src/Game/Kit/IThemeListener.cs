namespace Twinsight.Game;

/// <summary>Follows the game's theme from when it subscribes.</summary>
public interface IThemeListener
{
    void Subscribe();

    void Unsubscribe();

    void OnThemeChanged(Theme theme);
}
