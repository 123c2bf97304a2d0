/*
 * Builds a page on which the pointer states and the keyboard focus of engine buttons can be tried.
 * For each button, Build places a plate, Press turns the plate's node into a button, and a label
 * or icon goes on top. The buttons share one text, which reports the latest press. At the end the
 * focus is set on one cell.
 */
using SkiaSharp;
using Twinsight.Engine;
using static Twinsight.Desktop.Gallery.Look;
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Desktop.Gallery.Pages;

/// <summary>Buttons as the engine has them: states, and the ring that Tab and the arrows move.</summary>
internal static class FocusPage
{
    public static void Build(Node page)
    {
        Begin(page);
        Heading(page, "Tab and the arrows move the ring, Enter and Space press", 40, 32);
        var count = new Text("Nothing pressed yet", 16, 600, Ink2) { Wraps = false };
        Put(page, count, 40, 64, 400, 23);
        (uint Top, uint Face, uint Lip)[] colors = [(0xFC6E4E, 0xEE4C2E, 0xBF361C), (0x18A898, 0x0D8F81, 0x086A60), (0xFFD36B, 0xFFC043, 0xE2900F), (0x8F72EE, 0x7757DB, 0x5538B4)];
        string[] names = ["Coral", "Teal", "Honey", "Violet"];
        for (int i = 0; i < colors.Length; i++)
        {
            var (top, face, lip) = colors[i];
            // Buttons 180 wide at steps of 204 leave gaps of 24; the fourth starts at 652, so the
            // disabled one follows at 856.
            var button = Press(Put(page, Button(top, face, lip), 40 + i * 204, 120, 180, 56), names[i], count);
            Label(button, names[i], i == 2 ? new SKColor(0xFF4A2C10) : SKColors.White);
        }
        var disabled = Press(Put(page, new Plate { Radius = Plate.Pill, Color = Well }, 856, 120, 128, 56), "Disabled", count);
        (disabled.Interactable, disabled.Colors) = (false, ControlColors.Unchanged);
        Label(disabled, "Disabled", Ink3);

        string[] icons = ["back", "gear", "pause", "info", "close", "home"];
        for (int i = 0; i < icons.Length; i++)
        {
            var round = Press(Put(page, new Plate { Radius = Plate.Pill, Color = Surface, Lip = new(3, Lip), Shadows = Low }, 40 + i * 72, 220, 48, 48), icons[i], count);
            Put(round.Node, new Image(Icons.Get(icons[i])) { Color = Ink }, 12, 12, 24, 24);
        }
        for (int i = 0; i < 10; i++)
        {
            // Five cells to a row: i = 7 is column 2 of row 1, at left 40 + 2 * 193 = 426 and top
            // 312 + 195 = 507.
            var cell = Press(Put(page, new Plate { Radius = 20, Color = Surface, Lip = new(3, Lip), Shadows = Low }, 40 + i % 5 * 193, 312 + i / 5 * 195, 172, 172), $"cell {i + 1}", count);
            Label(cell, $"{i + 1}", Ink);
        }
        // The picture of this page shows the ring on a cell.
        if (page.Find("cell 2")?.Get<Control>() is { } shown) App.Current.Input.Focus.Set(shown);
    }

    /// <summary>
    /// The node must already carry its plate, because the plate is looked up here once.
    /// </summary>
    private static Button Press(Node node, string name, Text count)
    {
        // Build finds the cell to focus by this name.
        node.Name = name;
        var button = node.Add(new Button());
        // Captured by the handler below, so each button counts its own presses although the text
        // is shared.
        int times = 0;
        button.Clicked += () => count.Content = $"Pressed {name}, {++times} times";
        // Without a lip there is nothing to press down, so such a button only reports its clicks.
        if (node.Get<Plate>() is not { Lip.Width: > 0 } plate) return button;
        float height = plate.Lip.Width;
        // The resting place. Each state is computed from it, so repeated presses don't add up, but
        // a later move of the node would be undone.
        var place = node.Offset;
        button.StateChanged += state =>
        {
            bool down = state == ControlState.Pressed;
            plate.Light = down ? 0.96f : state == ControlState.Hovered ? 1.06f : 1;
            // A lip of 4 shrinks to 1 while the node shifts by the 3 that were lost.
            plate.Lip = plate.Lip with { Width = down ? 1 : height };
            node.Offset = place - new System.Numerics.Vector2(0, down ? height - 1 : 0);
        };
        return button;
    }

    private static void Label(Button button, string text, SKColor color) =>
        new Node("Label", button.Node).Stretch().Add(new Text(text, 20, 800, color) { Align = new(TextAcross.Centre, TextDown.Capline) });
}
