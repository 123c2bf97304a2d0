namespace Twinsight.Extras.Tests;

public sealed class ForgivingJsonTests
{
    private readonly RuntimeJsonProvider _json = new();

    [Theory]
    [InlineData("{")]
    [InlineData("")]
    [InlineData("""{"Size":"wide"}""")]
    public void Unreadable_text_is_an_error_but_not_for_the_forgiving_provider(string text)
    {
        Assert.ThrowsAny<Exception>(() => _json.FromJson<Record>(text));
        Assert.Null(new CustomRuntimeJsonProvider().FromJson<Record>(text));
    }

    [Fact]
    public void The_forgiving_provider_still_takes_the_fields_when_a_property_does_not_fit()
    {
        var record = new CustomRuntimeJsonProvider().FromJson<Record>("""{"Title":{},"Size":2}""");
        Assert.Equal(2, record?.Size);
    }

    private sealed class Record
    {
        public float Size = 1;

        public string Title { get; set; } = "";
    }
}
