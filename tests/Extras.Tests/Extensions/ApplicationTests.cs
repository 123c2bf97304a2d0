/*
 * Covers the checksum, the creation of folders and the scale of a canvas in expand mode.
 */
namespace Twinsight.Extras.Tests;

public sealed class ApplicationTests
{
    /// <summary>
    /// The bytes are 97, 98 and 99, each with a zero byte beside it. Their sum of 294 does not fit
    /// into one byte and wraps to 38.
    /// </summary>
    [Fact]
    public void Checksums_add_up_the_bytes_of_wide_characters() => Assert.Equal(38, ApplicationUtils.CalculateChecksum("abc"));

    [Fact]
    public void Failing_to_create_a_folder_returns_the_reason()
    {
        using var game = new Headless();
        Assert.True(ApplicationUtils.CreateDirectory(ApplicationUtils.OpsSaveDirectory, out _));
        // A file takes the place of the parent folder, so creating a folder below it has to fail.
        File.WriteAllText(Path.Combine(ApplicationUtils.SaveDirectory, "file"), "");
        Assert.False(ApplicationUtils.CreateDirectory(Path.Combine(ApplicationUtils.SaveDirectory, "file", "folder"), out var reason));
        Assert.IsAssignableFrom<IOException>(reason);
    }

    [Theory]
    [InlineData(1920, 1080, 1024, 768)]
    [InlineData(1080, 1920, 768, 1024)]
    public void A_canvas_in_expand_mode_uses_the_smaller_of_its_two_scales(int width, int height, int referenceWidth, int referenceHeight)
    {
        using var game = new Headless(new Vector2(width, height));
        var canvas = new Node("Canvas").Add(new Canvas { ReferenceSize = new Vector2(referenceWidth, referenceHeight) });
        // The wide screen gives 1920 / 1024 = 1.875 and 1080 / 768 = 1.406, and the smaller one
        // counts. The upright screen swaps the two, so the result is the same.
        Assert.Equal(1.406f, ScreenUtils.GetScaleForExpandMode(canvas), 0.001f);
    }
}
