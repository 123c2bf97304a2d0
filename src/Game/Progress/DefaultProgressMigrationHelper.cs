namespace Twinsight.Game;

/// <summary>Carries what was saved for levels over to newer keys and addresses, once each.</summary>
internal static class DefaultProgressMigrationHelper
{
    private const string ProgressMigrationAbNewCoreOnKey = "progress_migration_ab_newcore_on";
    private const string ProgressMigrationComboAndPaintpair = "progress_migration_combo_and_paintpair";

    private const string ReplacedLevel = "/levels/interios_illustration_2_15";

    private static readonly string[] ReplacingLevels =
    [
        "/levels/interios_illustration_2", "/levels/interios_illustration_3", "/levels/interios_illustration_4", "/levels/interios_illustration_20",
    ];

    /// <summary>Lets tokens and keys follow a level's place instead of its address.</summary>
    public static void MigrateComboAndPaintpair(LevelsContent levelsContent, PaintpairHelper paintpairHelper)
    {
        // An empty catalogue would use up the one chance.
        if (levelsContent.TwsLevels?.levels is not { Count: > 0 } levels || !IsFirstTime(ProgressMigrationComboAndPaintpair)) return;
        ComboHelper.MigrateTokens(levels);
        paintpairHelper.MigrateKeys(levels);
    }

    /// <summary>Completes the levels that came in the place of one that the player had completed.</summary>
    public static void MigrateForAbNewCoreOn(LegacyDefaultProgressManager progressManager, LevelsContent levelsContent, IQuorAbController abController)
    {
        if (levelsContent.TwsLevels?.levels is not { Count: > 0 } levels) return;
        if (abController.GetGroup<AbTests.ab_newcore>() != AbTests.ab_newcore.ab_newcore_on || !IsFirstTime(ProgressMigrationAbNewCoreOnKey)) return;
        foreach (var url in ReplacingLevels)
            if (levels.Find(level => level.Id == url) is { } found && progressManager.IsComplete(ReplacedLevel, found.Index))
                progressManager.SetProgress(new Level(url, found.l == 1, found.v));
    }

    private static bool IsFirstTime(string key)
    {
        if (DevicePrefsExtensions.GetBool(key)) return false;
        DevicePrefsExtensions.SetBool(key, true);
        return true;
    }
}
