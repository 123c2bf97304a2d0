namespace Twinsight.Desktop.Tests;

/// <summary>Tests the contrast between small texts and their background on all pages.</summary>
public sealed class ContrastTests
{
    // Bold text of at least this size needs less contrast.
    private const float Large = 18.66f, Least = 4.5f;

    [Theory]
    [InlineData(DeviceForm.Tablet, false)]
    [InlineData(DeviceForm.Tablet, true)]
    [InlineData(DeviceForm.Phone, false)]
    [InlineData(DeviceForm.Phone, true)]
    public void Small_text_has_enough_contrast_on_every_page(DeviceForm device, bool isDark)
    {
        var complaints = new List<string>();
        foreach (var page in GalleryPages.All)
        {
            using var game = new Headless(device == DeviceForm.Phone ? new(375, 667) : new(1024, 768), device: new Device { DarkOverride = isDark });
            GalleryScreen.ShowOnly(page, device);
            game.StepSeconds(1); // until everything has slid in
            // A spotlight darkens the page on purpose, so its texts needn't be readable.
            if (game.App.Root.AllBelow<Spotlight>().Count > 0) continue;
            var found = Measure(game).ToList();
            if (found.Count == 0) continue;
            // A second later, elements that only pass over a text or fade in are no longer in the way.
            game.StepSeconds(1);
            var lasting = Measure(game).Select(static text => text.Where).ToHashSet();
            complaints.AddRange(found.Where(text => lasting.Contains(text.Where)).Select(text => $"{page.Name}: {text.Complaint} ({text.Where})"));
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints));
    }

    private static IEnumerable<(string Complaint, string Where)> Measure(Headless game)
    {
        var texts = game.Find("Gallery").AllBelow<Text>().Where(IsSmall).ToList();
        var colors = texts.ConvertAll(text => text.Color);
        using var with = game.TakePicture();
        foreach (var text in texts) text.Color = SKColors.Transparent;
        using var without = game.TakePicture();
        for (int i = 0; i < texts.Count; i++) texts[i].Color = colors[i];
        for (int i = 0; i < texts.Count; i++)
        {
            if (Look(texts[i], with, without) is not { } look) continue;
            var (ground, seen, under) = look;
            float alpha = colors[i].Alpha / 255f * texts[i].Shade.Alpha / 255f;
            for (var node = texts[i].Node; node != null; node = node.Parent) alpha *= node.Get<Group>()?.Alpha ?? 1;
            var ink = ground.Mix(colors[i].Multiply(texts[i].Shade).WithAlpha(255), alpha);
            // Skip texts that are covered by another text, or visible only through the shadow around a popup.
            if (Apart(seen, ink) > Apart(seen, under) / 2) continue;
            double ratio = ground.Contrast(ink);
            if (ratio < Least) yield return ($"'{texts[i].Content}' has {ratio:0.00} : 1, {ink} on {ground}", texts[i].Node.Path);
        }
    }

    /// <summary>Whether a text is small enough to need full contrast. Texts of disabled buttons never do.</summary>
    private static bool IsSmall(Text text) =>
        text.Content.Length > 0 && text.Color.Alpha > 0 && !IsLeaving(text) && (text.FontSize < Large || text.Weight < 700 && text.FontSize < 24)
        && !(text.Node.GetAbove<ButtonBody>() != null && text.Node.GetAbove<Button>() is { IsInteractable: false });

    /// <summary>Whether a text is at the edge of a scroll area, where the content fades out.</summary>
    private static bool IsLeaving(Text text)
    {
        const float soft = 24;
        if (text.Node.GetAbove<ScrollArea>() is not { Vertical: true, Scrolled.Y: > 0, Content.Parent: { } view }) return false;
        Vector2 low = view.FromWorld(text.Node.WorldPoint(text.Node.Rect.Min)), high = view.FromWorld(text.Node.WorldPoint(text.Node.Rect.Max));
        return high.Y > view.Rect.Top - soft || low.Y < view.Rect.Bottom;
    }

    /// <summary>Returns the average colour under the letters, and their clearest pixel with and without the text; null when the text is not visible.</summary>
    private static (SKColor Ground, SKColor Seen, SKColor Under)? Look(Text text, SKBitmap with, SKBitmap without)
    {
        Vector2 a = text.Node.ToScreen(text.Node.Rect.Min), b = text.Node.ToScreen(text.Node.Rect.Max);
        int left = Math.Max(0, (int)Math.Min(a.X, b.X)), right = Math.Min(with.Width, (int)Math.Max(a.X, b.X));
        int top = Math.Max(0, with.Height - (int)Math.Max(a.Y, b.Y)), bottom = Math.Min(with.Height, with.Height - (int)Math.Min(a.Y, b.Y));
        int count = 0, red = 0, green = 0, blue = 0, most = 0;
        SKColor seen = default, beneath = default;
        for (int y = top; y < bottom; y++)
        {
            for (int x = left; x < right; x++)
            {
                var under = without.GetPixel(x, y);
                var over = with.GetPixel(x, y);
                int apart = Apart(under, over);
                if (apart < 12) continue;
                if (apart > most) (most, seen, beneath) = (apart, over, under);
                (count, red, green, blue) = (count + 1, red + under.Red, green + under.Green, blue + under.Blue);
            }
        }
        return count == 0 ? null : (new SKColor((byte)(red / count), (byte)(green / count), (byte)(blue / count)), seen, beneath);
    }

    private static int Apart(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);
}
