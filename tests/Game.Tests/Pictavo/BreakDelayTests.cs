using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class BreakDelayTests
{
    [Theory]
    [InlineData("1=3600,4=180", 3, 3600)]
    [InlineData("1=3600,4=180", 4, 180)]
    // As they stand, whatever their order; of two for the same number the first.
    [InlineData("4=180,1=60", 5, 60)]
    [InlineData("1=10,1=20", 1, 10)]
    // What is no number is passed over; what has another form altogether leaves the usual hour.
    [InlineData("1=5,99999999999=1,2==7", 3, 5)]
    [InlineData("1=60, 4=180", 4, 3600)]
    [InlineData("1=60,", 4, 3600)]
    [InlineData("", 4, 3600)]
    public void Who_has_completed_more_pictures_waits_as_the_list_says(string list, int completed, int seconds)
    {
        var delays = new PictavoGsInterDelay();
        delays.Init(list);
        Assert.Equal(seconds, delays.GetDelay(completed));
    }
}
