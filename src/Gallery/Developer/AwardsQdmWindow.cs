/*
 * Builds the controls that create event awards, remove them by origin and choose the visible
 * kinds. Creating reads the form, passes the award to the events adapter and then renews the
 * form's id; the other controls work on AwardsManager directly.
 */
using Twinsight.Awards;

namespace Twinsight.Gallery;

/// <summary>The page "Awards" of the developer panel (F12): adds medals and postcards to the trophy cabinet and chooses which kinds it shows.</summary>
internal static class AwardsQdmWindow
{
    public static void Build(DeveloperRows rows)
    {
        rows.Title("New event award");
        var form = new AwardsQdmCreateEventAward(rows);
        rows.AddButtonRow("Add it to the cabinet", "Create", () =>
        {
            var award = form.CollectFields();
            ProjectContext.Require<AwardsAdapterEvents>().Handle(award);
            form.FillNewId();
            return $"'{award.id}' was added to the cabinet.";
        });
        // The choice is read when the button is clicked, not when the page is built.
        var type = rows.Choice("Awards from", Enum.GetNames<AwardEventType>(), (int)AwardEventType.Tournaments);
        rows.AddButtonRow("Remove them from the cabinet", "Clear", () =>
        {
            AwardsManager.Instance.ClearEventAwardsByType((AwardEventType)type.Chosen);
            return $"All awards that come from {(AwardEventType)type.Chosen} were removed.";
        });

        rows.Title("Visible awards");
        var awards = AwardsManager.Instance;
        // XOR flips the flag whatever value the switch passes, so switch and Options agree only
        // while nothing else changes that flag.
        foreach (var kind in (ReadOnlySpan<ActiveOptions>)[ActiveOptions.Challenges, ActiveOptions.Events])
            rows.Switch($"{kind}", awards.Options.HasFlag(kind), _ => awards.Options ^= kind);
    }
}
