namespace Twinsight.Gallery;

/// <summary>A sheet with groups of rows, as the settings have them.</summary>
internal static class SheetPage
{
    [GalleryPage("sheet")]
    public static void Build(Node page)
    {
        page.Add(new Ground());
        var sheet = Sheet.Put(page, Words.Plain("Settings"), Words.Plain("Done"), 480, 624);
        var sound = RowGroup.Put(sheet.Column);
        sound.Switch("sound", Tones.Coral, Words.Plain("Sound"), isOn: true);
        sound.Switch("music", Tones.Violet, Words.Plain("Music"), isOn: true);
        sound.Switch("vibration", Tones.HoneyLip, Words.Plain("Vibration"), isOn: false);
        sound.Switch("moon", new(0x65, 0x55, 0xA8), Words.Plain("Dark mode"), Tones.IsDark);
        var help = RowGroup.Put(sheet.Column);
        help.Link("help", Tones.Teal, Words.Plain("Help"));
        RowGroup.PutBadge(help.Link("chat", Tones.Rose, Words.Plain("Messages"))).Count = 1;
        help.Link("hand", new(0x2F, 0x8F, 0xCB), Words.Plain("How to play"));
        var about = RowGroup.Put(sheet.Column);
        about.Link("info", new(0x8E, 0x7A, 0x9C), Words.Plain("About"));
        about.Link("shield", new(0x8E, 0x7A, 0x9C), Words.Plain("Privacy preferences"));
        about.Link("document", new(0x8E, 0x7A, 0x9C), Words.Plain("Privacy rights"));
    }
}
