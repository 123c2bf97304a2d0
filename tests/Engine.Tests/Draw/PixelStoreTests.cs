namespace Twinsight.Engine.Tests.Draw;

public sealed class PixelStoreTests
{
    [Fact]
    public void A_picture_has_nothing_of_the_one_whose_memory_it_takes_and_changes_none_that_is_still_there()
    {
        var info = new SKImageInfo(500, 400, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var stays = PixelStore.Paint(info, static canvas => canvas.Clear(SKColors.Lime));
        for (int i = 0; i < 3; i++)
        {
            PixelStore.Paint(info, static canvas => canvas.Clear(SKColors.Red)).Dispose();
            using var next = PixelStore.Paint(info, static canvas => { });
            Assert.Equal((SKColor.Empty, SKColors.Lime), (ColorOf(next), ColorOf(stays)));
        }

        static SKColor ColorOf(SKImage image) => image.PeekPixels().GetPixelColor(250, 200);
    }
}
