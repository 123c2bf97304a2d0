/*
 * Reads the colour of a provider before and after its node gets a graphic, which shows that a
 * graphic added later is still found.
 */
namespace Twinsight.Extras.Tests;

public sealed class ColorProviderTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_colour_provider_without_a_graphic_returns_a_transparent_colour()
    {
        var provider = new Node("Provider", _stage.Screen).Add(new ColorProviderGraphic());
        Assert.Equal(new SKColor(0, 0, 0, 0), provider.GetColor);
        provider.Node.Add(new PlainColor { Color = SKColors.Red });
        Assert.Equal(SKColors.Red, provider.GetColor);
    }
}
