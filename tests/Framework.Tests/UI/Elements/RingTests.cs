/*
 * Checks that a progress ring rounds its percentage down, so 0.999 still reads "99%" and only a
 * finished ring says "100%", while the drawn arc keeps the exact fraction.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class RingTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0, "0%")]
    [InlineData(0.999f, "99%")]
    [InlineData(1, "100%")]
    public void The_percentage_in_a_progress_ring_is_rounded_down(float progress, string text)
    {
        var ring = RoundedProgressBar.Put(_stage.Screen, 96);
        ring.SetProgress(progress);
        Assert.Equal(text, ring.Node.GetBelow<Text>()!.Content);
        Assert.Equal(progress, ring.Node.Find("Progress")!.Get<Image>()!.Fill);
    }
}
