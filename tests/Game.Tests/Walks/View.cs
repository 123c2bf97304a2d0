using System.Globalization;
using System.Text.RegularExpressions;

namespace Twinsight.Game.Tests.Walks;

/// <summary>Describes the visible screen as text, row by row from the top.</summary>
/// <remarks>
/// <c>64 "Library" · 300 [Play]! · 640 heart</c>: each item begins with its distance from the left in tens of pixels. An item is a text,
/// a button with its name (! main button, * switched on, ~ disabled, &gt; keyboard focus) or a picture. Its colour follows unless that is white.
/// The height of a row is left out: one new row would change the heights of all rows below it.
/// </remarks>
internal static partial class View
{
    // A graphic with less opacity counts as invisible.
    private const float Faint = 0.08f;

    // Items with a larger vertical distance, in pixels, belong to different rows.
    private const float RowStep = 6;

    // A coloured plate that is higher than this, in pixels, is listed as a background and not in a row.
    private const float HighestRow = 70;

    public static IReadOnlyList<string> Rows(App app)
    {
        app.Renderer.Gather(app.Root);
        var items = app.Renderer.Items;
        var screen = app.Screen.Size;
        var seen = new List<(float Down, int Right, string What)>();
        // Large backgrounds, which belong to no row.
        var behind = new List<string>();
        var controls = new HashSet<Control>();
        var sprites = new List<string>();
        int cover = app.Renderer.FindCover(screen);
        for (int i = 0; i < items.Count; i++)
        {
            var (graphic, node) = (items[i].Graphic, items[i].Graphic.Node);
            var color = graphic.Color.Multiply(graphic.Shade);
            float alpha = color.Alpha / 255f * items[i].Alpha;
            if (graphic is Sprite && alpha >= Faint) sprites.Add(node.Name + Name(color));
            // Graphics before the cover are hidden by it. Cameras draw sprites on top of it, and sprites are listed already.
            if (i < cover || graphic is Sprite) continue;
            if (graphic is InputCatcher && node.Get<Control>() == null) continue;
            if (node.GetAbove<Control>() is { } control && controls.Add(control)) Add(control.Node, NameOf(app, control));
            if (alpha < Faint || graphic is InputCatcher || !app.Renderer.Shows(items[i], node.WorldPoint(node.Rect.Middle))) continue;
            string faded = alpha < 0.95f ? $"/{MathF.Round(alpha * 10)}" : "";
            if (graphic is Text text)
            {
                if (text.Content.Length > 0) Add(node, $"\"{Minutes().Replace(text.Content.ReplaceLineEndings("\\"), "…")}\"{Name(color)}{faded}");
            }
            else if (graphic is not Plate) Add(node, node.Name + Name(color) + faded);
            // Skip the light under the mouse: it would move to another row whenever a row is added above.
            else if (node.Name != "Light" && Name(color) is { Length: > 0 } name) Add(node, '_' + node.Name + name + faded, isGround: true);
        }
        var rows = new List<string>();
        float top = float.MinValue;
        var row = new List<(int Right, string What)>();
        foreach (var (down, right, what) in seen.OrderBy(static thing => thing.Down))
        {
            if (down - top > RowStep)
            {
                EndRow();
                top = down;
            }
            row.Add((right, what));
        }
        EndRow();
        if (behind.Count > 0) rows.Add("behind: " + Count(behind));
        if (sprites.Count > 0) rows.Add("pictures: " + Count(sprites));
        return rows;

        void EndRow()
        {
            if (row.Count > 0) rows.Add(string.Join(" · ", row.OrderBy(static thing => thing.Right).Select(static thing => $"{thing.Right} {thing.What}")));
            row.Clear();
        }

        void Add(Node node, string what, bool isGround = false)
        {
            var place = node.ToScreen(node.Rect.Middle);
            if (place.X < 0 || place.Y < 0 || place.X > screen.X || place.Y > screen.Y) return;
            if (node.Height > (isGround ? HighestRow : screen.Y / 2)) behind.Add(what);
            else seen.Add((screen.Y - place.Y, (int)MathF.Round(place.X / 10), what));
        }
    }

    /// <summary>Lists each item once, followed by its count if there are several.</summary>
    public static string Count(IEnumerable<string> things) =>
        string.Join(", ", things.GroupBy(static thing => thing).Select(static same => same.Count() > 1 ? $"{same.Key} ×{same.Count()}" : same.Key));

    /// <summary>Matches the minutes of a remaining time with hours. They vary, because painting the pictures takes a varying time.</summary>
    [GeneratedRegex(@"(?<=\d(h|س| Std\.|時間) )\d+")]
    private static partial Regex Minutes();

    private static string NameOf(App app, Control control)
    {
        var node = control.Node;
        bool isInReach = HitTest.AtWithoutUpdate(app, node.ToScreen(node.Rect.Middle))?.IsWithin(node) == true;
        return $"{(isInReach ? '[' : '(')}{node.Name}{(isInReach ? ']' : ')')}{(control.IsMain ? "!" : "")}{(control is SimpleToggle { State: true } ? "*" : "")}"
            + $"{(control.IsInteractable ? "" : "~")}{(control.IsInFocus ? ">" : "")}";
    }

    private static string Name(SKColor color) => color is { Red: > 247, Green: > 247, Blue: > 247 }
        ? ""
        : string.Create(CultureInfo.InvariantCulture, $"#{(color.Red + 8) / 17:x}{(color.Green + 8) / 17:x}{(color.Blue + 8) / 17:x}");
}
