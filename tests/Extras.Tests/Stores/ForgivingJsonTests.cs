/*
 * Compares RuntimeJsonProvider, which throws on text it cannot turn into the type, with
 * CustomRuntimeJsonProvider, which returns null or keeps what it could read. The text with "wide"
 * is valid JSON and fails only because Size is a number.
 */
namespace Twinsight.Extras.Tests;

public sealed class ForgivingJsonTests
{
    private readonly RuntimeJsonProvider _json = new();

    [Theory]
    [InlineData("{")]
    [InlineData("")]
    [InlineData("""{"Size":"wide"}""")]
    public void Invalid_json_is_an_error_except_for_the_tolerant_provider(string text)
    {
        Assert.ThrowsAny<Exception>(() => _json.FromJson<Record>(text));
        Assert.Null(new CustomRuntimeJsonProvider().FromJson<Record>(text));
    }

    [Fact]
    public void The_tolerant_provider_reads_the_fields_even_when_a_property_does_not_fit()
    {
        // Title gets an object instead of a string. Size starts at 1, so a 2 proves that the field
        // was read all the same.
        var record = new CustomRuntimeJsonProvider().FromJson<Record>("""{"Title":{},"Size":2}""");
        Assert.Equal(2, record?.Size);
    }

    private sealed class Record
    {
        public float Size = 1;

        public string Title { get; set; } = "";
    }
}
