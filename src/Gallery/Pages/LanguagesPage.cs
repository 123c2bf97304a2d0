namespace Twinsight.Gallery;

/// <summary>The same small window in every language of the game; Arabic is mirrored.</summary>
internal static class LanguagesPage
{
    private const float Width = 304, Height = 332, Gap = 24;

    [GalleryPage("languages", IsMirrored = false)]
    public static void Build(Node page)
    {
        Begin(page);
        var body = Body(page);
        var before = LocalizationController.Instance?.GetActual();
        var languages = LocalizationRichFiles.Load().FilesList;
        for (int i = 0; i < languages.Count; i++)
        {
            var language = GalleryLanguage.Use(languages[i].LanguageCode);
            var window = new Node(languages[i].LanguageCode, body).At(i < 3 ? 32 + i * (Width + Gap) : 196 + (i - 3) * (Width + Gap), i < 3 ? 40 : 396, Width, Height);
            BuildWindow(window, language);
            if (language.IsArabic()) window.Scale = new Vector2(-1, 1);
        }
        GalleryLanguage.Use(before);
    }

    private static void BuildWindow(Node window, LocalizationController language)
    {
        window.Add(new Plate { Radius = 32, Color = Tones.Surface, Shadows = Elevation.Low });
        Put(window, new Plate { Radius = Plate.Pill, Color = Tones.VioletSoft }, 24, 24, 56, 56);
        Put(window, new Image(Icons.Get("info")) { Color = Tones.VioletText, Fit = PictureFit.Inside }, 38, 38, 28, 28);
        Put(window, new Image(Icons.Get("close")) { Color = Tones.Ink2, Fit = PictureFit.Inside }, Width - 48, 24, 24, 24);
        Label(window, CommonTexts.WentWrongTitle, ProjectFontStyle.HeadlineBold, 24, 96, 24, Tones.Ink, TextAcross.Left);
        Label(window, CommonTexts.WentWrongText, ProjectFontStyle.SubheadlineDefault, 24, 124, 84, Tones.Ink2, TextAcross.Left);
        Put(window, new Plate { Radius = Plate.Pill, Color = Tones.Coral, Lip = new(4, Tones.CoralLip) }, 24, 224, Width - 48, 48);
        Label(window, CommonTexts.Ok, ProjectFontStyle.CalloutBlack, 24, 224, 48, Tones.White, TextAcross.Centre);
        Label(window, CommonTexts.WentWrongHelp, ProjectFontStyle.SubheadlineBold, 24, 284, 28, Tones.CoralText, TextAcross.Left);
        var number = Put(window, new Text(language.NumberFormatter.FormatNumber(1234567, "N0"), 14, 700, Tones.Ink3) { Align = new(TextAcross.Right, TextDown.Capline) }, 24, 284, Width - 48, 28);
        number.Add(new RichBidiFlip()).Start();
    }

    private static void Label(Node window, string key, ProjectFontStyle style, float left, float top, float height, SkiaSharp.SKColor color, TextAcross across)
    {
        bool wraps = height > 60;
        var node = Put(window, new Text("", 16, 600, color) { Wraps = wraps, Align = new(across, wraps ? TextDown.Top : TextDown.Capline) }, left, top, Width - 48, height);
        // Each window keeps the language that is current while it is built.
        node.Add(new LocalizedRichTextField(key, style) { NeedFixLinesOrder = wraps }).Start();
    }
}
