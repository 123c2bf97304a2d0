namespace Twinsight.Game;

/// <summary>The game's A/B tests. Each enum is named after a test, and its members after the test's groups.</summary>
public static class AbTests
{
    public enum ab_newcore { ab_newcore_out, ab_newcore_off_10, ab_newcore_off_12, ab_newcore_off_15, ab_newcore_on }

    public enum ab_diffcount2 { ab_diffcount2_out, ab_diffcount2_off, ab_diffcount2_12, ab_diffcount2_15 }

    public enum ab_diffcount3 { ab_diffcount3_out, ab_diffcount3_off, ab_diffcount3_10, ab_diffcount3_12 }

    public enum ab_dynamicdiff { ab_dynamicdiff_out, ab_dynamicdiff_off, ab_dynamicdiff_1, ab_dynamicdiff_2 }

    public enum ab_library_old { ab_library_old_on, ab_library_old_off, ab_library_old_out }

    public enum levels_chain { ab_levels_chain_out, ab_levels_chain_default, ab_levels_chain_selector }

    public enum ab_tg_new { ab_tg_new_on, ab_tg_new_off1, ab_tg_new_off2, ab_tg_new_out }

    public enum ab_diffcount_early_new { ab_diffcount_early_new_out, ab_diffcount_early_new_off, ab_diffcount_early_new_on }
}

/// <summary>Values that depend on the player's groups in several A/B tests.</summary>
public sealed class AbTestsHelper(IQuorAbController abController, AppVersionHelper appVersion)
{
    /// <summary>Returns the default number of differences to find in the tutorial level.</summary>
    public int GetTutorialObjToFind() => abController.GetGroup<AbTests.ab_diffcount2>() switch
    {
        AbTests.ab_diffcount2.ab_diffcount2_off => 10,
        AbTests.ab_diffcount2.ab_diffcount2_12 => 12,
        AbTests.ab_diffcount2.ab_diffcount2_15 => 15,
        _ => abController.GetGroup<AbTests.ab_diffcount3>() switch
        {
            AbTests.ab_diffcount3.ab_diffcount3_off or AbTests.ab_diffcount3.ab_diffcount3_10 => 10,
            AbTests.ab_diffcount3.ab_diffcount3_12 => 12,
            _ => abController.GetGroup<AbTests.ab_newcore>() switch
            {
                AbTests.ab_newcore.ab_newcore_off_10 => 10,
                AbTests.ab_newcore.ab_newcore_off_12 => 12,
                AbTests.ab_newcore.ab_newcore_off_15 or AbTests.ab_newcore.ab_newcore_on => 15,
                _ => appVersion.IsFirstInstallVersionEqualOrHigher_2_7_0_android ? 12 : 10,
            },
        },
    };
}
