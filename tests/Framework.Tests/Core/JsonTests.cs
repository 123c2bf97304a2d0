/*
 * Tests the two JSON providers: the exact text they write, how tolerant they are in reading, and
 * what becomes of null. RuntimeJsonProvider handles fields and properties, while LumenJsonProvider
 * writes the fields alone. The private classes at the end supply the shapes, and their setters and
 * nullable marks are part of what is tested.
 */
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Tests.Core;

public sealed class JsonTests
{
    private readonly RuntimeJsonProvider _json = new();

    [Fact]
    public void Json_has_fields_and_properties_by_name_on_one_line()
    {
        var record = new Record { Title = "Кот \"№1\"\n<b>+é", Size = 0.5f, Day = DayOfWeek.Tuesday, Counts = { [7] = 2 } };

        // Properties come before fields, an enum is written as its number, and letters, < and +
        // are not escaped.
        Assert.Equal("""{"Title":"Кот \"№1\"\n<b>+é","Counts":{"7":2},"Size":0.5,"Day":2}""", _json.ToJson(record));
        Assert.Equal("""{"Size":0.5,"Day":2}""", new LumenJsonProvider().ToJson(record));
        Assert.Equivalent(record, _json.FromJson<Record>(_json.ToJson(record)));
    }

    [Fact]
    public void Json_with_numbers_in_quotes_and_unknown_members_can_be_read()
    {
        // The number in quotes is read as 1.5, the unknown member is skipped, and the missing
        // Title keeps its initial empty string.
        var record = _json.FromJson<Record>("""{"Size":"1.5","new":[{}],"Day":3}""");
        Assert.Equal((1.5f, DayOfWeek.Wednesday, ""), (record?.Size, record?.Day, record?.Title));
    }

    [Fact]
    public void Json_restores_properties_without_a_public_setter()
    {
        var guarded = new Guarded();
        guarded.Earn(7);
        var read = _json.FromJson<Guarded>(_json.ToJson(guarded));
        // Coins is restored through a private setter of the base class, and Worth follows from it:
        // 7 * 10 = 70. The list shows a single 7, so the read entries replace the initial ones and
        // are not added to them.
        Assert.Equal((7, 70, "7"), (read?.Coins, read?.Worth, string.Join(' ', read?.Days ?? [])));
    }

    /// <summary>
    /// Each row gives a member, the JSON read into it and the JSON it has afterwards. Null for a
    /// member that does not allow it leaves the initial value, so Text stays "a". Inside
    /// collections a null entry is dropped where the element type forbids it, also in nested lists,
    /// and kept where it is nullable.
    /// </summary>
    [Theory]
    [InlineData("Text", "null", """ "a" """)]
    [InlineData("Maybe", "null", "null")]
    [InlineData("Count", "null", "3")]
    [InlineData("Day", "null", "2")]
    [InlineData("Owned", "null", "[7]")]
    [InlineData("Texts", "null", """["b"]""")]
    [InlineData("Texts", """[null,"x",null,null,"y"]""", """["x","y"]""")]
    [InlineData("Lists", """[null,[null,"x"]]""", """[["x"]]""")]
    [InlineData("Places", """["x",null]""", """["x",null]""")]
    [InlineData("Numbers", "[1,null]", "[1,null]")]
    [InlineData("Named", """{"x":null,"y":["z",null]}""", """{"y":["z"]}""")]
    [InlineData("Perhaps", """{"x":null}""", """{"x":null}""")]
    public void A_null_in_json_is_kept_only_where_the_type_allows_it(string member, string read, string kept)
    {
        var record = _json.FromJson<Holed>($$"""{"{{member}}":{{read}}}""");
        // A JSON null is parsed to a null node, hence the fallback to the text "null". Trim
        // removes the spaces that a raw string needs next to a quote.
        Assert.Equal(kept.Trim(), JsonNode.Parse(_json.ToJson(record))?[member]?.ToJsonString() ?? "null");
    }

    [Fact]
    public void A_top_level_list_in_json_drops_null_entries_too() =>
        Assert.Equal(["x"], new LumenJsonProvider().FromJson<List<string>>("""[null,"x"]"""));

    private class Purse
    {
        public int Coins { get; private set; }

        public int Worth => Coins * 10;

        public void Earn(int coins) => Coins += coins;
    }

    private sealed class Guarded : Purse
    {
        /// <summary>
        /// Has no setter at all, yet its content has to be restored.
        /// </summary>
        public List<int> Days { get; } = [7];
    }

    /// <summary>
    /// Each member has an initial value that differs from null, except Named, so a null that was
    /// ignored can be told from one that was stored.
    /// </summary>
    private sealed class Holed
    {
        public string Text = "a";

        public string? Maybe { get; set; } = "a";

        public int Count { get; private set; } = 3;

        public DayOfWeek Day = DayOfWeek.Tuesday;

        public List<int> Owned { get; } = [7];

        public List<string> Texts { get; set; } = ["b"];

        public IReadOnlyList<List<string>> Lists { get; init; } = [];

        public string?[] Places { get; set; } = [];

        public List<int?> Numbers { get; set; } = [];

        public IReadOnlyDictionary<string, List<string>>? Named { get; set; }

        public Dictionary<string, string?> Perhaps { get; set; } = [];
    }

    private sealed class Record
    {
        public float Size;
        public DayOfWeek Day;

        public string Title { get; set; } = "";

        public Dictionary<int, int> Counts { get; set; } = [];
    }
}
