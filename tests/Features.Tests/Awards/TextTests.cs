using Twinsight.Awards;

namespace Twinsight.Features.Tests.Awards;

/// <summary>Tests award dates in the formats of different languages.</summary>
public sealed class TextTests
{
    [Theory]
    [InlineData("en", true, 20240305101112, "5 March 2024")]
    [InlineData("de", true, 20240305101112, "5. März 2024")]
    [InlineData("ja", false, 20240305101112, "2024年3月5日")]
    [InlineData("ar", true, 20240305101112, "25/8/1445")]
    [InlineData("ar", true, 20241399000000, "1 ﺮﻳﺎﻨﻳ 1")] // invalid, so it becomes 1 January of the year 1, which the Hijri calendar doesn't have
    public void The_date_of_an_award_uses_the_players_calendar(string language, bool usesHijri, long timestamp, string date)
    {
        using var game = new Headless(device: new Device { LanguageOverride = language });
        var files = new LocalizationRichFiles { UseHijriCalendar = usesHijri, FilesList = LocalizationRichFiles.Load().FilesList };
        var provider = new LocalizationTextFileProvider(new LanguageDetector(game.App.Device), files, CultureInfoConfig.Load());
        provider.Initialize();
        new LocalizationController(provider).Initialize();
        var label = Labels.Small(new Node("Screen"), AwardTexts.GetCollectedDateTextLocalized(timestamp));
        game.Step();
        Assert.Equal(date, label.Content);
    }
}
