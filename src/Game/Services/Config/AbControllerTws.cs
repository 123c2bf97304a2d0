using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>Defines the game's A/B tests, and provides the player's group in each.</summary>
/// <param name="onStarted">Called as soon as the groups are known, before all other handlers.</param>
public sealed class AbControllerTws(Action<IQuorAbController> onStarted) : QuorAbController
{
    public override IReadOnlyDictionary<string, string> GetMockGroups() => new Dictionary<string, string>
    {
        [nameof(ab_newcore)] = nameof(ab_newcore.ab_newcore_out),
        [nameof(ab_diffcount2)] = nameof(ab_diffcount2.ab_diffcount2_out),
        [nameof(ab_diffcount3)] = nameof(ab_diffcount3.ab_diffcount3_out),
        [nameof(ab_dynamicdiff)] = nameof(ab_dynamicdiff.ab_dynamicdiff_out),
        [nameof(ab_library_old)] = nameof(ab_library_old.ab_library_old_out),
        [nameof(levels_chain)] = nameof(levels_chain.ab_levels_chain_out),
        [nameof(ab_tg_new)] = nameof(ab_tg_new.ab_tg_new_out),
        [nameof(ab_diffcount_early_new)] = nameof(ab_diffcount_early_new.ab_diffcount_early_new_out),
    };

    protected override void OnInitialize() => AddTests(GetMockGroups().Keys);

    protected override void OnAllTestsStarted() => onStarted(this);
}
