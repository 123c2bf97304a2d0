/*
 * Builds a strip of banners that scrolls sideways and snaps, and below it a row of locked levels
 * that share one tooltip. Pressing a level moves the tooltip to that level's cell, and the first
 * cell gets it shortly after the page opens. The steps drive the same snap and tooltip objects and
 * then check the scroll position and whether the tooltip is active.
 */
namespace Twinsight.Gallery;

/// <summary>Small parts of the menus: banners that snap into place when swiped, and the tooltip of a locked level.</summary>
internal static class MenuPartsPage
{
    [GalleryPage("menu-parts", IsScreen = false)]
    public static void Build(Node page, PageSteps steps)
    {
        AddBackground(page);
        var place = new Node("Banners", page).Stretch(16, 0, 16).Inset(Edge.Top, 40, 164);
        place.Add(new Mask());
        var area = place.Add(new ScrollArea { Horizontal = true, Vertical = false });
        area.Content.Add(new Row { Spacing = 16 });
        area.Content.Add(new Fitter { Width = Fit.Preferred });
        // Two rounds of three features make six slides, enough to swipe through.
        for (int i = 0; i < 2; i++)
        {
            // A feature that is null still gets its slide, which then stays empty, so the distance
            // between slides is the same throughout.
            foreach (var feature in (ReadOnlySpan<IMenuFeature?>)[DemoFeatures.All.Daily, DemoFeatures.All.Tournament, DemoFeatures.All.Events])
            {
                var slide = new Node("Slide", area.Content) { Size = new Vector2(Measures.Of(317, phone: 300), 164) };
                // The row takes its sizes from the layout item, so the slide's width is repeated
                // here as both minimum and preferred width.
                slide.Add(new LayoutItem { MinWidth = slide.Width, PreferredWidth = slide.Width, MinHeight = 164, PreferredHeight = 164, Priority = 2 });
                feature?.PutBanner(slide);
            }
        }
        var snap = ScrollSnap.Put(area);

        var cells = new Node("Cells", page) { Offset = new Vector2(0, -60) };
        cells.AsRow(16);
        for (int i = 0; i < Measures.Of(4, phone: 2); i++)
        {
            var cell = LevelCell.Put(cells, DemoLevels.GetLockedPreview(i));
            cell.Node.Add(new LayoutItem { MinWidth = 150, MinHeight = 150, PreferredWidth = 150, PreferredHeight = 150 });
            cell.Number = i + 1;
            cell.ShowLocked();
        }
        var tooltip = TooltipView.Put(page, "level_locked");
        // Each handler captures its own cell, so the one tooltip appears at the level that was
        // pressed.
        foreach (var cell in cells.AllBelow<LevelCell>()) cell.Button.Subscribe(() => tooltip.Show(cell.Node));
        // Waits until the layout has placed the cells.
        Tween.Call(0.2, () => tooltip.Show(cells.Children[0]), page);

        // One slide and the gap of 16 measure 333 units, or 316 on a phone, so a full swipe passes
        // the 300 that the check asks for in both cases.
        steps.Do("Swipe", snap.MoveToNextSlide)
            .Check("The second banner is visible", () => area.Scrolled.X > 300)
            .Do("Swipe back", snap.MoveToPreviousSlide)
            .Check("The first banner is visible again", () => area.Scrolled.X == 0)
            .Do("Press a locked level", () => tooltip.Show(cells.Children[0]))
            .Check("A tooltip says why it is locked", () => tooltip.Node.Active);
    }
}
