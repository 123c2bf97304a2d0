/*
 * Fills a sheet with three groups of sample rows. Each RowGroup is put into the sheet's Column and
 * then gets its rows from the calls after it. No row is given an action here, so the page shows
 * only the look.
 */
namespace Twinsight.Gallery;

/// <summary>A sheet with groups of rows, as in the settings.</summary>
internal static class SheetPage
{
    [GalleryPage("sheet", IsScreen = false)]
    public static void Build(Node page)
    {
        page.Add(new ScreenBackground());
        var sheet = Sheet.Put(page, "settings_title", CommonTexts.Done, 480, 624);
        var sound = RowGroup.Put(sheet.Column);
        sound.Switch("sound", Tone.Coral, "settings_sound", isOn: true);
        sound.Switch("music", Tone.Violet, "settings_music", isOn: true);
        sound.Switch("vibration", Tone.HoneyLip, "settings_vibration", isOn: false);
        // Starts from the theme in use, unlike the switches above, which have fixed values.
        sound.Switch("moon", new SKColor(0x65, 0x55, 0xA8), "settings_dark_mode", Tones.IsDark);
        var help = RowGroup.Put(sheet.Column);
        help.Link("help", Tone.Teal, "settings_help");
        // Link returns the new row, which PutBadge needs as the place for the unread count.
        RowGroup.PutBadge(help.Link("chat", Tone.Rose, "settings_messages")).Count = 1;
        help.Link("hand", new SKColor(0x2F, 0x8F, 0xCB), "settings_how_to_play");
        var about = RowGroup.Put(sheet.Column);
        about.Link("info", new SKColor(0x8E, 0x7A, 0x9C), "settings_about");
        about.Link("shield", new SKColor(0x8E, 0x7A, 0x9C), "common_privacy_preferences");
        about.Link("document", new SKColor(0x8E, 0x7A, 0x9C), "common_privacy_rights");
    }
}
