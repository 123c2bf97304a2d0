using System.Globalization;
using System.Text.Json.Nodes;
using Twinsight.LiveOps;
using Twinsight.Workshop.Events;

namespace Twinsight.Bench.Soak;

/// <summary>Changes the game's events at random: only for new players, with conditions, of another length, with hints as prizes or with a plain map.</summary>
/// <remarks>The choices stay the same for one player, like those of a real server.</remarks>
/// <param name="isForAll">Whether every player can take part for a week.</param>
internal sealed class RandomEvents(Random random, bool isForAll)
{
    private const int Numbers = 100, Hints = 2, Week = 7 * 24 * 3600, PassingConditions = 4;

    private readonly bool _isForNewPlayers = !isForAll && random.Next(3) == 0, _hasTwo = !isForAll && random.Next(2) == 0;
    private readonly bool _hasHints = random.Next(2) == 0, _hasPlainLand = random.Next(2) == 0;
    private readonly int _duration = isForAll ? Week : random.Any(3600, 26 * 3600, Week);
    private readonly double _start = random.Next(-12, 60);
    private readonly Dictionary<string, string> _conditions = ChooseConditions(random, isForAll);
    private int _first;

    /// <summary>Changes a response of the events server; returns all others as they are.</summary>
    public byte[] Change(string path, byte[] answer) =>
        path.EndsWith("/event", StringComparison.Ordinal) ? PackedJson.Change(answer, ChangeOffer) ?? answer
        : _hasHints && path.Contains("/packs/levels/", StringComparison.Ordinal) ? PackedJson.Change(answer, AddHints) ?? answer
        : _hasPlainLand && path.Contains("/packs/look/", StringComparison.Ordinal) ? PackedJson.Change(answer, RemoveIslands) ?? answer
        : answer;

    private static Dictionary<string, string> ChooseConditions(Random random, bool isForAll)
    {
        (string Name, string Value)[] all =
        [
            (nameof(LiveOpsConditionType.after_completing_tutorial), "true"), (nameof(LiveOpsConditionType.levels_need), $"{random.Next(4)}"),
            (nameof(LiveOpsConditionType.sessions_since_install), $"{random.Next(4)}"), (nameof(LiveOpsConditionType.days_since_install), $"{random.Next(2)}"),
            (nameof(LiveOpsConditionType.max_days_after_install), $"{random.Next(5)}"), (nameof(LiveOpsConditionType.max_sessions_after_install), $"{random.Next(5)}"),
            (nameof(LiveOpsConditionType.start_date), ""),
        ];
        return all[..(isForAll ? PassingConditions : all.Length)].Where(_ => random.Next(3) == 0).ToDictionary();
    }

    private JsonNode? ChangeOffer(JsonNode? answer)
    {
        var all = answer?["content"]?.AsArray() ?? [];
        // Add a copy of the event with last week's levels.
        if (_hasTwo && all is [{ } only] && $"{only["id"]}" is var own)
            all.Add(JsonNode.Parse(only.ToJsonString().Replace(own, $"{int.Parse(own, CultureInfo.InvariantCulture) - Numbers}")));
        foreach (var ev in all)
        {
            int id = ev?["id"]?.GetValue<int>() ?? 0;
            if (_first == 0) _first = id;
            // Only the first event may be for new players, or nobody would ever get another one.
            (ev!["start_event"], ev["duration"], ev["duration_min"]) = (_isForNewPlayers && id == _first, _duration, _duration / 10);
            var conditions = new JsonObject();
            foreach (var (name, value) in _conditions)
                conditions[name] = name != nameof(LiveOpsConditionType.start_date) ? value
                    : EventCalendar.DaysOf(id / Numbers).First().AddHours(_start).ToString(LiveOpsUtils.VersionFormat, CultureInfo.InvariantCulture);
            ev["conditions"] = conditions;
        }
        return answer;
    }

    /// <summary>Adds some hints to each award.</summary>
    private static JsonNode? AddHints(JsonNode? document)
    {
        if ((document as JsonObject)?["Rewards"] is not JsonArray rewards) return document;
        foreach (var award in rewards.Where(static reward => (string?)reward?["type"] == LiveOpsSequenceReward.Award).ToList())
            rewards.Add(new JsonObject { ["type"] = nameof(LiveOpsRewardType.Hint), ["level"] = award?["level"]?.DeepClone(), ["value"] = Hints });
        return document;
    }

    /// <summary>Removes the hand-made islands from an event's map, and puts pictures from the same package beside the path.</summary>
    private static JsonNode? RemoveIslands(JsonNode? document)
    {
        if ((document as JsonObject)?["Map"] is not JsonObject map) return document;
        map.Remove("Islands");
        string icon = (string?)document!["EventIcon"] ?? "";
        foreach (string place in (ReadOnlySpan<string>)["BackgroundObjectsLeft", "BackgroundObjectsRight", "WaterObjects"])
            map[place] = new JsonArray(icon, map["MapMedalGold"]?.DeepClone());
        map["BackgroundBottomObject"] = icon;
        return document;
    }
}
