using System.Text.Json.Nodes;

namespace Twinsight.Gallery;

/// <summary>Changes what the game's servers say about this player, as long as the program runs.</summary>
internal static class ValueMakers
{
    public static void Build(MakersRows rows)
    {
        var remote = ProjectContext.Require<QuorConfig>();
        rows.Title("Values until the program ends");
        string[] names = [.. Values().Select(static value => value.Key).Order(StringComparer.Ordinal)];
        if (names.Length == 0)
        {
            rows.Tell(static () => "The servers have said nothing.");
            return;
        }
        TextField? field = null;
        var list = rows.Choice("Name", names, act: chosen =>
        {
            field?.Content = Values()[names[chosen]]?.ToString() ?? "";
            return $"{names[chosen]} is {field?.Content}.";
        });
        field = rows.Text("Value", Values()[names[0]]?.ToString() ?? "");
        rows.Do("For the next level or menu", "Set", () =>
        {
            string name = names[list.Chosen];
            remote.ConfigUpdated += Take;
            remote.SetMockConfig(new JsonObject { [name] = field.Content }.ToJsonString());
            return $"{name} is {field.Content}.";
        });

        JsonObject Values() => JsonNode.Parse(remote.GetParamDictionaryJson() ?? "{}") as JsonObject ?? [];

        // The game reads copies.
        void Take()
        {
            remote.ConfigUpdated -= Take;
            ProjectContext.Require<GameSwitches>().Set(ProjectContext.Require<AbControllerTws>());
        }
    }
}
