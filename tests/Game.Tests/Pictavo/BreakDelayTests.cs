using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class BreakDelayTests
{
    [Theory]
    [InlineData("1=3600,4=180", 3, 3600)]
    [InlineData("1=3600,4=180", 4, 180)]
    // The entries apply in the order of the list; of two entries for the same number, the first one counts.
    [InlineData("4=180,1=60", 5, 60)]
    [InlineData("1=10,1=20", 1, 10)]
    // An entry whose number is too large is ignored; a list in another format leaves the default of one hour.
    [InlineData("1=5,99999999999=1,2==7", 3, 5)]
    [InlineData("1=60, 4=180", 4, 3600)]
    [InlineData("1=60,", 4, 3600)]
    [InlineData("", 4, 3600)]
    public void The_break_delay_follows_the_list_and_the_number_of_completed_pictures(string list, int completed, int seconds)
    {
        var delays = new PictavoGsInterDelay();
        delays.Init(list);
        Assert.Equal(seconds, delays.GetDelay(completed));
    }
}
