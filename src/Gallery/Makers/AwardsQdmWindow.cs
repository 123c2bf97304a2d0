namespace Twinsight.Gallery;

/// <summary>Puts medals and postcards into the trophy cabinet that nobody has won.</summary>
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
    }
}
