using Twinsight.Engine;
using Twinsight.Framework.UI;

namespace Twinsight.Desktop.Gallery;

/// <summary>The gallery's window: a page, and beside it what chooses the page and how it is shown.</summary>
internal static class GalleryScreen
{
    public static void Show(Options options) => ShowOnly(GalleryPages.All[0], options);

    /// <summary>One page as large as the window, for a picture of it.</summary>
    public static void ShowOnly(GalleryPage page, Options options)
    {
        var canvas = new Node("Gallery");
        canvas.Add(new Canvas { Reference = options.IsPhone ? new(375, 667) : new(1024, 768) });
        var ground = new Node("Ground", canvas).Stretch();
        ground.Add(new Framework.UI.Ground { Colors = options.IsDark == true ? GroundColors.Dark : GroundColors.Light });
        page.Build(new Node(page.Name, canvas).Stretch());
    }
}
