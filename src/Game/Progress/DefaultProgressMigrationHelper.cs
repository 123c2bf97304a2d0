namespace Twinsight.Game;

/// <summary>Copies saved progress to new keys and level paths, once for each change.</summary>
internal static class DefaultProgressMigrationHelper
{
    private const string ProgressMigrationAbNewCoreOnKey = "progress_migration_ab_newcore_on";
    private const string ProgressMigrationComboAndPaintpair = "progress_migration_combo_and_paintpair";

    private const string ReplacedLevel = "/levels/interios_illustration_2_15";

    private static readonly string[] ReplacingLevels =
    [
        "/levels/interios_illustration_2", "/levels/interios_illustration_3", "/levels/interios_illustration_4", "/levels/interios_illustration_20",
    ];

    /// <summary>Saves medals and art-mode keys by the index of a level instead of its path.</summary>
    public static void MigrateComboAndPaintpair(LevelsContent levelsContent, PaintpairHelper paintpair)
    {
        // With an empty catalogue nothing would be copied, and the migration would not run again.
        if (levelsContent.TwsLevels?.levels is not { Count: > 0 } levels || !TryMarkAsMigrated(ProgressMigrationComboAndPaintpair)) return;
        ComboHelper.MigrateTokens(levels);
        paintpair.MigrateKeys(levels);
    }

    /// <summary>Marks the levels that replaced an older level as won if the player had won the older level.</summary>
    public static void MigrateForAbNewCoreOn(LegacyDefaultProgressManager progressManager, LevelsContent levelsContent, IQuorAbController abController)
    {
        if (levelsContent.TwsLevels?.levels is not { Count: > 0 } levels) return;
        if (abController.GetGroup<AbTests.ab_newcore>() != AbTests.ab_newcore.ab_newcore_on || !TryMarkAsMigrated(ProgressMigrationAbNewCoreOnKey)) return;
        foreach (var url in ReplacingLevels)
            if (levels.Find(level => level.Id == url) is { } found && progressManager.IsComplete(ReplacedLevel, found.Index))
                progressManager.SetProgress(new Level(url, found.l == 1, found.v));
    }

    private static bool TryMarkAsMigrated(string key)
    {
        if (DevicePrefsExtensions.GetBool(key)) return false;
        DevicePrefsExtensions.SetBool(key, true);
        return true;
    }
}
