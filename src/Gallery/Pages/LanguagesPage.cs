/*
 * Shows one small window for each language, with that language's longest words, to reveal texts
 * that don't fit. Build switches the gallery's language for each window, picks the keys with
 * LongestOf, has Fill put them into controls, and loads the texts before the next switch. The
 * language is shared state, so the one active before is set again at the end.
 */
namespace Twinsight.Gallery;

/// <summary>The same small window in every language of the game, filled with the language's longest words.</summary>
internal static class LanguagesPage
{
    private const float Width = 320, Height = 342, Gap = 16;

    [GalleryPage("languages", IsMirrored = false, IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        var area = new Node("Windows", page).Stretch().Add(new ScrollArea());
        var before = LocalizationController.Instance?.GetActual();
        var languages = LocalizationRichFiles.Load().FilesList;
        // A page 1024 wide holds (1024 - 16) / 336 = 3 windows in a row. The minimum of 1 keeps a
        // narrow page from dividing by zero below.
        int perRow = Math.Max(1, (int)((page.Width - Gap) / (Width + Gap)));
        // Rounds the number of rows up: 7 languages at 3 a row need 3 rows, which makes 16 + 3 *
        // 358 = 1090.
        area.Content.Height = Gap + (languages.Count + perRow - 1) / perRow * (Height + Gap);
        for (int i = 0; i < languages.Count; i++)
        {
            var language = GalleryLanguage.Use(languages[i].LanguageCode);
            int row = i / perRow, inRow = Math.Min(perRow, languages.Count - row * perRow);
            // Centres each row by the windows it really holds. A single window in the last row of
            // a 1024 wide page starts at (1024 - 336 + 16) / 2 = 352.
            float left = (page.Width - inRow * (Width + Gap) + Gap) / 2 + i % perRow * (Width + Gap);
            var window = new Node(languages[i].LanguageCode, area.Content).At(left, Gap + row * (Height + Gap), Width, Height);
            Fill(window, LongestOf(language));
            // Only the windows of Arabic are flipped, since the page itself is excluded from
            // mirroring.
            if (language.IsArabic()) window.Scale = new Vector2(-1, 1);
            // Loads the texts now: the language changes for the next window.
            foreach (var text in window.AllBelow<LocalizedRichComponent>()) text.Start();
        }
        GalleryLanguage.Use(before);
    }

    /// <summary>
    /// Needs at least seven keys. They come sorted by their longest word, so the title gets the
    /// hardest one.
    /// </summary>
    private static void Fill(Node window, List<string> keys)
    {
        var sheet = Sheet.Put(window, keys[0], CommonTexts.Done, Width, Height);
        sheet.Node.Stretch();
        var rows = RowGroup.Put(sheet.Column);
        rows.Switch("sound", Tone.Coral, keys[1], isOn: true);
        RowGroup.PutBadge(rows.Link("chat", Tone.Rose, keys[2])).Count = 12;
        Segments.Put(sheet.Column, [keys[3], keys[4]]);
        var buttons = new Node("Buttons", sheet.Column);
        buttons.Add(new Row { Spacing = 10, ExpandWidth = true });
        Buttons.Secondary(buttons, keys[5]);
        Buttons.Primary(buttons, keys[6]);
    }

    /// <summary>Returns the keys of the texts with the longest words, without sentences and without texts that have placeholders.</summary>
    private static List<string> LongestOf(LocalizationController language) =>
    [
        .. language.Provider.GetActualLocalization()
            .Where(text => text.Value.Length < 32 && text.Value.IndexOfAny(['.', '!', '?', '{', '…', '。', '？', '！', '؟']) < 0)
            .OrderByDescending(text => text.Value.Split(' ').Max(word => word.Length))
            .ThenByDescending(text => text.Value.Length)
            .Select(text => text.Key),
    ];
}
