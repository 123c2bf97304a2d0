using System.Text.Json.Nodes;

namespace Twinsight.Gallery;

/// <summary>The page "Remote values" of the developer panel (F12): explains the values of the game's servers, and changes them until the program ends.</summary>
internal static class RemoteValueDeveloperPage
{
    public static void Build(DeveloperRows rows)
    {
        var config = ProjectContext.Require<QuorConfig>();
        RemoteValue[] values = [.. RemoteValues.All.OrderBy(static value => value.Key, StringComparer.Ordinal)];
        var chosen = values[0];
        rows.Title("Values until the program ends");
        TextField? field = null;
        rows.Choice("Name", [.. values.Select(static value => value.Key)], act: index =>
        {
            chosen = values[index];
            field?.Content = chosen.GetText(config);
            return Describe();
        });
        rows.AddStatus(() => chosen.Meaning);
        field = rows.Text("Value", chosen.GetText(config));
        rows.AddButtonRow("For the next level or menu", "Set", () =>
        {
            config.SetMockConfig(new JsonObject { [chosen.Key] = field.Content }.ToJsonString());
            // The game copies remote values into its switches, so these have to be set again.
            ProjectContext.Require<GameSwitches>().Set(ProjectContext.Require<AbControllerTws>());
            return Describe();
        });

        string Describe() => $"{chosen.Key} is {chosen.GetText(config)}.";
    }
}
