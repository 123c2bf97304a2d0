using System.Globalization;

namespace Twinsight.Game.Tests.Walks;

/// <summary>Writes down what a player has before him, row by row from the top, as he would read it.</summary>
/// <remarks>
/// <c>120 | 64 "Library" · 300 [Play]! · 640 heart</c>: how far down in tens of pixels, then each thing with how far from the left:
/// a text, a button by its name (! the main one, * switched on, ~ out of use, &gt; in the keyboard's focus), a picture.
/// A colour follows where it isn't white or black.
/// </remarks>
internal static class View
{
    // Less than this nobody sees.
    private const float Faint = 0.08f;

    public static IReadOnlyList<string> Rows(App app)
    {
        app.Renderer.Gather(app.Root);
        var items = app.Renderer.Items;
        var screen = app.Screen.Size;
        var seen = new List<(int Down, int Right, string What)>();
        var controls = new HashSet<Control>();
        var sprites = new List<string>();
        int cover = app.Renderer.FindCover(screen);
        for (int i = 0; i < items.Count; i++)
        {
            var (graphic, node) = (items[i].Graphic, items[i].Graphic.Node);
            var color = graphic.Color.Times(graphic.Shade);
            float alpha = color.Alpha / 255f * items[i].Alpha;
            if (graphic is Sprite && alpha >= Faint) sprites.Add(node.Name + Name(color));
            // Cameras show the world in front of what covers it.
            if (i < cover || graphic is Sprite) continue;
            if (graphic is InputCatcher && node.Get<Control>() == null) continue;
            if (node.GetAbove<Control>() is { } control && controls.Add(control)) Add(control.Node, NameOf(app, control));
            if (alpha < Faint || graphic is InputCatcher || !app.Renderer.Shows(items[i], node.WorldPoint(node.Rect.Middle))) continue;
            string faded = alpha < 0.95f ? $"/{MathF.Round(alpha * 10)}" : "";
            if (graphic is Text text)
            {
                if (text.Content.Length > 0) Add(node, $"\"{text.Content.ReplaceLineEndings("\\")}\"{Name(color)}{faded}");
            }
            else if (graphic is not Plate) Add(node, node.Name + Name(color) + faded);
            else if (Name(color) is { Length: > 0 } name) Add(node, '_' + node.Name + name + faded);
        }
        string[] pictures = sprites.Count == 0
            ? []
            : ["pictures | " + string.Join(", ", sprites.GroupBy(static sprite => sprite).Select(static sprite => sprite.Count() > 1 ? $"{sprite.Key} ×{sprite.Count()}" : sprite.Key))];
        return [.. seen.GroupBy(static thing => thing.Down).OrderBy(static row => row.Key)
            .Select(static row => $"{row.Key,4} | {string.Join(" · ", row.OrderBy(static thing => thing.Right).Select(static thing => $"{thing.Right} {thing.What}"))}"), .. pictures];

        void Add(Node node, string what)
        {
            var place = node.ToScreen(node.Rect.Middle);
            if (place.X < 0 || place.Y < 0 || place.X > screen.X || place.Y > screen.Y) return;
            seen.Add(((int)MathF.Round((screen.Y - place.Y) / 10), (int)MathF.Round(place.X / 10), what));
        }
    }

    private static string NameOf(App app, Control control)
    {
        var node = control.Node;
        bool isInReach = HitTest.AtKnown(app, node.ToScreen(node.Rect.Middle))?.IsWithin(node) == true;
        return $"{(isInReach ? '[' : '(')}{node.Name}{(isInReach ? ']' : ')')}{(control.IsMain ? "!" : "")}{(control is SimpleToggle { State: true } ? "*" : "")}"
            + $"{(control.IsInteractable ? "" : "~")}{(control.IsInFocus ? ">" : "")}";
    }

    private static string Name(SKColor color) => color is { Red: > 247, Green: > 247, Blue: > 247 }
        ? ""
        : string.Create(CultureInfo.InvariantCulture, $"#{(color.Red + 8) / 17:x}{(color.Green + 8) / 17:x}{(color.Blue + 8) / 17:x}");
}
