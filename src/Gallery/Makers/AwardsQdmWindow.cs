/*
 * Lays out rows that create an event award from a form, clear awards by type and flip the kinds on
 * show. The lambdas do the work later, on a press, and read the form and the list at that moment.
 */
using Twinsight.Awards;

namespace Twinsight.Gallery;

/// <summary>The page "Awards" of the developer panel (F12): adds medals and postcards to the trophy cabinet and chooses which kinds it shows.</summary>
internal static class AwardsQdmWindow
{
    public static void Build(MakersRows rows)
    {
        rows.Title("An award of an event");
        var form = new AwardsQdmCreateEventAward(rows);
        rows.Do("Into the cabinet", "Create", () =>
        {
            var award = form.CollectFields();
            ProjectContext.Require<AwardsAdapterEvents>().Handle(award);
            form.Renew();
            return $"'{award.id}' is in the cabinet.";
        });
        // The chosen index is cast straight to AwardEventType, so the enum's values must run from
        // 0 without gaps.
        var type = rows.Choice("All awards that come from", Enum.GetNames<AwardEventType>(), (int)AwardEventType.Tournaments);
        rows.Do("Out of the cabinet", "Clear", () =>
        {
            AwardsManager.Instance.ClearEventAwardsByType((AwardEventType)type.Chosen);
            return $"No award that comes from {(AwardEventType)type.Chosen} is left.";
        });

        rows.Title("What the cabinet shows");
        var awards = AwardsManager.Instance;
        // Each switch flips its flag and ignores the new state it is handed, so the two agree only
        // while nothing else changes the flag.
        foreach (var kind in (ReadOnlySpan<ActiveOptions>)[ActiveOptions.Challenges, ActiveOptions.Events])
            rows.Switch($"{kind}", awards.Options.HasFlag(kind), _ => awards.Options ^= kind);
    }
}
