using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Tests.Core;

[ELog("[tests]", "[more]")]
public sealed class LoggingTests
{
    [Fact]
    public void Failure_records_have_a_short_json_form()
    {
        Assert.Equal("""{"Code": 10001,"Available":20,"Required":100}""", $"{new StorageFallbackData { AvailableSpace = 20, RequiredStorageSpace = 100 }}");
        Assert.Equal("""{"Code": 10002}""", $"{new NetworkFallbackData()}");
        Assert.Equal("""{"Code": 10003,"Message":"error"}""", $"{new ExceptionFallbackData(new Exception("error"))}");
        Assert.Equal("""{"Code": 10005,"Message":"error","ServerCode":404,"Url":"a/b?c=d&e"}""",
            $"{new ServerFallbackData { Message = "error", ServerCode = 404, Url = "a/b?c=d&e", Time1s = 3 }}");
    }

    [Theory]
    [InlineData("""it says "no" """)]
    [InlineData("C:\\new\nline\u0001")]
    [InlineData("Größe 🐈")]
    public void Any_message_leaves_the_json_readable(string message)
    {
        using var json = JsonDocument.Parse(new MessageFallbackData(message).ToString());
        Assert.Equal(message, json.RootElement.GetProperty("Message").GetString());
    }

    [Fact]
    public void Numbers_are_json_too_where_minus_is_another_letter()
    {
        var before = CultureInfo.CurrentCulture;
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        culture.NumberFormat.NegativeSign = "\u2212";
        CultureInfo.CurrentCulture = culture;
        try
        {
            Assert.Equal("""{"Code": 10005,"Message":"","ServerCode":-1,"Url":""}""", new ServerFallbackData { ServerCode = -1 }.ToString());
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void Makers_switch_on_whose_lines_they_want_to_read()
    {
        List<string> tags = ["old"];
        ELog.UpdateLogTags(tags);
        Assert.Equal(tags.Distinct().Order(), tags);
        Assert.Contains("[more]", tags);
        Assert.Contains("[ads]", tags);
        Assert.Contains("Second", tags);
        Assert.DoesNotContain("old", tags);

        var lines = new List<string>();
        Log.Written += Hear;
        EDebug.LogD("[tests]", "too early");
        ELog.SetLog("[tests]", true);
        EDebug.LogD("[tests]", "heard");
        EDebug.LogD("[more]", "of another tag");
        ELog.SetLog("[tests]", false);
        EDebug.LogD("[tests]", "too late");
        Log.Written -= Hear;
#if DEBUG
        Assert.Equal(["[tests] heard"], lines);
#else
        // Players' programs write none.
        Assert.Empty(lines);
#endif

        ELog.SetLog("[tests]", true);
        ELog.Save();
        Assert.Contains("""{"Key":"[tests]","Value":true}""", new RuntimeJsonProvider().ToJson(ELog.GetCurrent()));

        void Hear(LogLevel level, string line)
        {
            if (line.StartsWith('[')) lines.Add(line);
        }
    }

    [ELogsEnum]
    private enum Tags { First, Second }
}
