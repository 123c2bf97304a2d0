using System.Text.Json.Nodes;

namespace Twinsight.Bench.Soak;

/// <summary>Damages saved files and server responses: sets entries of lists and properties of objects to null, or removes the properties.</summary>
/// <remarks>The game must keep running. Only the damaged data may be lost, and the log may report it.</remarks>
internal sealed class DataDamage(GameStage stage, GameCheck check, Random random)
{
    private const int AnswersForHole = 10, MaxHoles = 8;
    private const string Preferences = "preferences.json";

    /// <summary>Damages some saved data while the game is not running. Returns a description, which is empty if nothing is saved yet.</summary>
    public string DamageRecords()
    {
        check.AllowDamage();
        var places = Enumerable.Range(0, random.Next(1, MaxHoles)).Select(_ => random.Next(3) == 0 ? DamageFile() : DamagePreferences());
        return string.Join(", ", places.OfType<string>());
    }

    /// <summary>Damages some of the servers' responses from now on.</summary>
    public void DamageAnswers() => stage.Server.ChangeAnswer = (answer, truth) =>
    {
        if (random.Next(AnswersForHole) > 0 || PackedJson.Change(truth, Damage) is not { } damaged) return answer;
        answer.Content = new ByteArrayContent(damaged);
        check.AllowDamage();
        return answer;

        JsonNode? Damage(JsonNode? document)
        {
            DamageAnyValue(document);
            return document;
        }
    };

    private string? DamagePreferences()
    {
        string file = Path.Combine(stage.Folder, Preferences);
        if (!File.Exists(file)) return null;
        var values = JsonNode.Parse(File.ReadAllBytes(file))?.AsObject() ?? [];
        // Remove the checksum, which no longer matches.
        values.Remove("#:digest");
        if (values.Count == 0) return null;
        var records = values.Where(static value => value.Value?.ToString() is ['{' or '[', ..]).ToList();
        string place;
        if (random.Next(4) > 0 && records.Count > 0)
        {
            var (key, text) = random.Any(records);
            var record = JsonNode.Parse(text?.ToString() ?? "");
            place = key + DamageAnyValue(record);
            values[key] = record?.ToJsonString();
        }
        else
        {
            place = values.ElementAt(random.Next(values.Count)).Key;
            values.Remove(place);
        }
        File.WriteAllText(file, values.ToJsonString());
        return place;
    }

    private string? DamageFile()
    {
        string[] files = [.. Directory.GetFiles(stage.Folder, "*", SearchOption.AllDirectories).Where(static file => !file.Contains(Preferences))
            .Order(StringComparer.Ordinal)];
        random.Shuffle(files);
        foreach (string file in files)
        {
            string? place = null;
            if (PackedJson.Change(File.ReadAllBytes(file), document =>
                {
                    place = DamageAnyValue(document) ?? place;
                    return document;
                }) is not { } damaged || place == null) continue;
            File.WriteAllBytes(file, damaged);
            return Path.GetRelativePath(stage.Folder, file) + place;
        }
        return null;
    }

    /// <summary>Damages a random entry or property. Returns its path, or null if there is nothing to damage.</summary>
    private string? DamageAnyValue(JsonNode? part)
    {
        switch (part)
        {
            case JsonArray { Count: > 0 } list:
                int index = random.Next(list.Count);
                if (random.Next(4) > 0 && DamageAnyValue(list[index]) is { } inEntry) return inEntry;
                list[index] = null;
                return $"{list.GetPath()}[{index}]";
            case JsonObject { Count: > 0 } record:
                string name = record.ElementAt(random.Next(record.Count)).Key;
                if (random.Next(4) > 0 && DamageAnyValue(record[name]) is { } inMember) return inMember;
                record[name] = null;
                if (random.Next(2) == 0) record.Remove(name);
                return $"{record.GetPath()}.{name}";
            default:
                return null;
        }
    }
}
