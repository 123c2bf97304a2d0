/*
 * Lays out buttons, round icon buttons, a toggle and level cells for moving the focus by keyboard.
 * Watch connects the buttons to one label that reports the last press, and also names their nodes.
 * The end of Build relies on such a name to find the second cell and focus it.
 */
namespace Twinsight.Gallery;

/// <summary>All kinds of controls, to try how Tab and the arrow keys move the focus ring.</summary>
internal static class FocusPage
{
    [GalleryPage("focus", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page = Body(page);
        Heading(page, "Tab and the arrows move the ring, Enter and Space press", 40, 32);
        var count = Labels.Body(page, Words.Plain("Nothing pressed yet")).At(40, 64);
        // All watched buttons share this counter, so pressing "Coral" and then "gear" reports 2
        // times for "gear".
        int times = 0;
        void Watch(SimpleButton button, string name)
        {
            button.Node.Name = name;
            button.Subscribe(() => count.Content = $"Pressed {name}, {++times} times");
        }

        ButtonColors[] colors = [ButtonColors.Coral, ButtonColors.Surface, ButtonColors.Honey, ButtonColors.Violet];
        string[] names = ["Coral", "White", "Honey", "Violet"];
        for (int i = 0; i < colors.Length; i++) Watch(Buttons.Put(page, colors[i], Words.Plain(names[i])).At(40 + i * 204, 120, 180), names[i]);
        Buttons.Primary(page, Words.Plain("Disabled")).At(856, 120, 128).Interactable = false;

        string[] icons = ["back", "gear", "pause", "info", "close", "home"];
        for (int i = 0; i < icons.Length; i++) Watch(Buttons.Round(page, icons[i]).At(40 + i * 72, 220), icons[i]);
        Toggle.Put(page, isOn: true).At(500, 228);
        for (int i = 0; i < 10; i++)
        {
            // Five cells make a row. Index 7 is in column 2 of row 1, at 45 + 2 * 193 = 431 and
            // 312 + 195 = 507.
            var cell = LevelCell.Put(page, i < 5 ? DemoLevels.ColoredPreviews[i] : DemoLevels.GetLockedPreview(i)).At(
                45 + i % 5 * 193, 312 + i / 5 * 195, 162, 162);
            cell.Number = i + 1;
            // Cells 1 to 4 are completed, cell 5 is current and cells 6 to 10 are locked, matching
            // the previews chosen above.
            if (i < 4) cell.ShowCompleted("token-silver");
            else if (i == 4) cell.ShowCurrent();
            else cell.ShowLocked();
            Watch(cell.Button, $"cell {i + 1}");
        }
        // Screenshots of this page show the focus ring on a cell.
        if (page.Find("cell 2")?.Get<Control>() is { } shown) App.Current.Input.Focus.Set(shown);
    }
}
