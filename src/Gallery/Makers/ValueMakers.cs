using System.Text.Json.Nodes;

namespace Twinsight.Gallery;

/// <summary>The page "Remote values" of the developer panel (F12): changes values of the game's servers until the program ends.</summary>
internal static class ValueMakers
{
    public static void Build(MakersRows rows)
    {
        var remote = ProjectContext.Require<QuorConfig>();
        rows.Title("Values until the program ends");
        string[] names = [.. Values().Select(static value => value.Key).Order(StringComparer.Ordinal)];
        if (names.Length == 0)
        {
            rows.AddStatus(static () => "No remote values have been received.");
            return;
        }
        TextField? field = null;
        var list = rows.Choice("Name", names, act: chosen =>
        {
            field?.Content = Values()[names[chosen]]?.ToString() ?? "";
            return $"{names[chosen]} is {field?.Content}.";
        });
        field = rows.Text("Value", Values()[names[0]]?.ToString() ?? "");
        rows.AddButtonRow("For the next level or menu", "Set", () =>
        {
            string name = names[list.Chosen];
            remote.ConfigUpdated += Take;
            remote.SetMockConfig(new JsonObject { [name] = field.Content }.ToJsonString());
            return $"{name} is {field.Content}.";
        });

        JsonObject Values() => JsonNode.Parse(remote.GetParamDictionaryJson() ?? "{}") as JsonObject ?? [];

        // The game copies remote values into its switches, so these have to be set again.
        void Take()
        {
            remote.ConfigUpdated -= Take;
            ProjectContext.Require<GameSwitches>().Set(ProjectContext.Require<AbControllerTws>());
        }
    }
}
