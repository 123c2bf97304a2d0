/*
 * Draws each SVG file of the application's icon folder with its name in a grid of 14 columns.
 * Tintable flat icons take one of four colours in turn, and the others are drawn with white.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>All icons; those with a single colour are tinted.</summary>
internal static class IconsPage
{
    [GalleryPage("icons", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page = Body(page);
        // The names are sorted because the file system promises no order.
        var names = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "icons"), "*.svg").Select(Path.GetFileNameWithoutExtension).OfType<string>()
            .Order().ToList();
        const int Columns = 14;
        SKColor[] tints = [Ink, new(0xFFEE4C2E), new(0xFF0D8F81), new(0xFF7757DB)];
        for (int i = 0; i < names.Count; i++)
        {
            // Index 15 is in column 1 of row 1, at x 99 and y 109.
            float x = 30 + i % Columns * 69, y = 16 + i / Columns * 93;
            var icon = Icons.Get(names[i]);
            bool tinted = icon is FlatPicture { IsTintable: true };
            Put(page, new Image(icon) { Color = tinted ? tints[i % 4] : SKColors.White }, x + 10, y, 48, 48);
            Put(page, new Text(names[i], 11, 600, Ink2) { MinFontSize = 7, Align = new(HorizontalAlign.Centre) }, x, y + 54, 68, 30);
        }
    }
}
