using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Tests.Core;

[ELog("[tests]", "[more]")]
public sealed class LoggingTests
{
    [Fact]
    public void Failure_data_has_a_fixed_json_form()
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
    public void Any_message_gives_valid_json(string message)
    {
        using var json = JsonDocument.Parse(new MessageFallbackData(message).ToString());
        Assert.Equal(message, json.RootElement.GetProperty("Message").GetString());
    }

    [Fact]
    public void Numbers_are_valid_json_even_in_cultures_with_another_minus_sign()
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
    public void Log_tags_can_be_switched_on_and_off()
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
        // Release builds write no debug lines.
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
