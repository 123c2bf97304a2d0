using System.Globalization;

namespace Twinsight.Game;

/// <summary>Provides the texts with which the game modes name their levels.</summary>
public sealed class LevelNames(ILocalizationController texts, GameplaySettingsProvider gameplaySettings)
{
    /// <summary>Returns the name of a level on the main ladder, and the name of its stage.</summary>
    public (string Level, string Stage) GetLadderNames(int index)
    {
        bool counts = DevicePrefsManager.IsLibraryMode && !ComboHelper.IsEnabled;
        return (counts ? $"{index + 1}/{gameplaySettings.GetUnlockedLevels(gameplaySettings.GetStage(index))}" : Text("content_level", index + 1), GetStageName(index));
    }

    public string GetStageName(int index) => Text("game_stage", gameplaySettings.GetStage(index));

    public string Text([TextKeys] string key, params object[] values) => string.Format(CultureInfo.InvariantCulture, texts.GetValueByKey(key), values);
}
