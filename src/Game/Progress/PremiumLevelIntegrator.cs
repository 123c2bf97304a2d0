namespace Twinsight.Game;

/// <summary>Decides where on the ladder the premium levels are offered.</summary>
public sealed class PremiumLevelIntegrator(GameplaySettingsProvider gameplaySettings, LevelsContent levelsContent)
{
    /// <summary>Sets the index of each premium level. The last configured distance also applies to all further levels.</summary>
    public void SetIndexes()
    {
        if (levelsContent.PremiumLevels?.levels is not { } premium) return;
        var positions = gameplaySettings.PremiumLevelsPositions;
        for (int i = 0, index = 0; i < premium.Count; i++) premium[i].Index = index += positions[Math.Min(i, positions.Count - 1)];
    }
}
