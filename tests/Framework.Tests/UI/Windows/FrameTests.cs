/*
 * Checks the behaviour that windows get from ScreenFrame, PopupFrame and the window manager. The
 * constructor registers four window types and opens Shelf, a screen with a grid of 200 cells, so
 * the tests start with it in place. They then open Offer, Rows or Behind over it, act as a player
 * would with taps, keys and the wheel, and compare positions, texts and pixels. Calls of wait let
 * openings and closings finish, and single steps let the layout catch up.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>Tests what screens and popups get from their frames without any code of their own.</summary>
public sealed class FrameTests : IDisposable
{
    private readonly WindowStage _stage = new(0, new Vector2(1024, 768));

    public FrameTests()
    {
        // The builders must be registered before Open, which uses them to create the windows.
        _stage.Settings.Add(Shelf.Build).Add(Offer.Build).Add(Rows.Build).Add(window => BlurBackView.Build(window));
        _stage.Manager.Open<Shelf>();
        _stage.Play("wait");
    }

    private WindowsManager Manager => _stage.Manager;

    private Headless Game => _stage.Game;

    private Shelf Album => Manager.GetController<Shelf>()!; // opened by the constructor

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Buttons_act_only_once_after_a_screen_was_covered_several_times()
    {
        // Shelf is covered and shown again three times. If its handlers piled up in OnSubscribe, a
        // single tap would be heard more than once.
        for (int i = 0; i < 3; i++)
        {
            Manager.Open<Offer>();
            _stage.Play("wait");
            Game.Tap("Later");
            _stage.Play("wait");
        }
        Game.Tap("Cell 7");
        Game.Tap("Shop");
        Assert.Equal(["cell 7", "shop"], Album.Heard);
    }

    [Fact]
    public void A_grid_of_two_hundred_cells_is_filled_at_once_and_keeps_its_position()
    {
        Assert.Equal(["0", "1", "2", "3", "4"], Row(0));
        // Cell 100 starts a row, because 100 is a multiple of the five cells in a row, and can
        // therefore become the first visible one.
        Album.Grid.JumpTo(100, inView: 0);
        Game.Step();
        Assert.Equal(["100", "101", "102", "103", "104"], Row(100));

        // A new word alone changes nothing on the screen. The cells show it only after Refresh has
        // filled them again, so "new 100" proves that coming back refreshed the grid at its old
        // position.
        Album.Word = "new ";
        _stage.Play("A; wait; back; wait");
        Assert.Equal("new 100", Album.Grid.Find(100)?.Content);
        Assert.Equal(100, First());
    }

    [Fact]
    public void A_screen_is_refreshed_when_its_popup_closes_and_keeps_the_keyboard_focus()
    {
        Album.Grid.JumpTo(100, inView: 0);
        Game.Step();
        var cell = Game.Find("Cell 102").Get<Button>();
        Game.App.Input.Focus.Set(cell);
        Game.Step();
        int first = First();
        Manager.Open<Offer>();
        _stage.Play("wait");
        Album.Word = "new ";
        Game.Type(Key.Escape);
        _stage.Play("wait");
        Assert.Equal("new 102", Album.Grid.Find(102)?.Content);
        // The focus is compared by object: the refresh has to fill the existing cells and must not
        // replace them, or the focused button would be gone.
        Assert.Equal((first, cell), (First(), Game.App.Input.Focus.Control));
    }

    [Fact]
    public void Clicking_a_partly_visible_cell_does_not_scroll_the_list_after_its_popup_closes()
    {
        Album.Grid.List.Area.Scrolled = new Vector2(0, 500);
        Game.Step();
        // The tap lands four units from the edge of the window, on the visible part of a cell that
        // is cut off there. A list that brings the clicked or focused cell into view would move
        // away from 500.
        Game.TapAt(new Vector2(Game.Find("Cell 12").Position.X, 4));
        Manager.Open<Offer>();
        _stage.Play("wait");
        Game.Tap("Later");
        _stage.Play("wait");
        Assert.Equal(500, Album.Grid.List.Area.Scrolled.Y);
        // Makes sure that the tap did hit a cell, as the test would prove nothing otherwise.
        Assert.Single(Album.Heard);
    }

    [Fact]
    public void The_focus_ring_of_a_cell_is_drawn_over_its_neighbours_but_under_other_elements()
    {
        // Negative margins make this frame stand out 14 units around cell 8, so that it covers the
        // gap where the ring of cell 7 is drawn. If the ring were below its neighbours, the pixel
        // would be lime.
        new Node("Frame", Game.Find("Cell 8")).Stretch(-14, -14, -14, -14).Add(new PlainColor { Color = SKColors.Lime });
        var cell = Game.Find("Cell 7");
        Game.App.Input.Focus.Set(cell.Get<Button>());
        Game.Step();
        Assert.Equal(new SKColor(0x6A, 0x48, 0xD0), PixelBeside(cell));
        // The cover is added to the window after the grid and must hide the ring, which may rise
        // above the other cells but not above everything.
        new Node("Cover", Album.Node).Stretch().Add(new PlainColor { Color = SKColors.White });
        Game.Step();
        Assert.Equal(SKColors.White, PixelBeside(cell));

        SKColor PixelBeside(Node node)
        {
            using var picture = Game.TakePicture();
            // The point lies 5.5 units to the right of the cell, inside the ring. The row is then
            // counted from the top, as pictures do.
            var place = node.ToScreen(new Vector2(node.Rect.Right + 5.5f, node.Rect.Middle.Y));
            return picture.GetPixel((int)place.X, picture.Height - (int)place.Y);
        }
    }

    [Theory]
    [InlineData(1024, 768, 5, 184)]
    [InlineData(1600, 800, 5, 184)]
    [InlineData(768, 1024, 4, 164)]
    public void A_grid_fills_the_width_and_keeps_its_first_visible_cell_when_the_window_is_resized(int width, int height, int perRow, float size)
    {
        // Cell 60 starts a row with four cells as well as with five, so it can stay first when the
        // number per row changes.
        Album.Grid.JumpTo(60, inView: 0);
        // The detour over 900 by 900 makes the grid arrange itself twice, so that an error in
        // keeping the position could add up.
        foreach (var (w, h) in ((int, int)[])[(900, 900), (width, height)])
        {
            Game.App.Screen.Resize(new Vector2(w, h), 1);
            Game.Step(2);
        }
        Assert.Equal(perRow, Row(60).Count());
        Assert.Equal(60, First());
        var first = Game.Find("Cell 60");
        Assert.Equal(new Vector2(size), first.Size);
        var last = Game.Find($"Cell {60 + perRow - 1}");
        // The middle between the first and the last cell of the row, 60 and 64 with five cells,
        // must be the middle of the window.
        Assert.Equal(Manager.Node.Position.X, (first.Position.X + last.Position.X) / 2, 0.5f);
    }

    [Fact]
    public void A_popup_is_centred_with_its_medallion_and_scrolls_when_it_is_higher_than_the_window()
    {
        Manager.Open<Offer>();
        _stage.Play("wait");
        Assert.True(Album.Node.ActiveInTree, "The screen behind a popup must stay visible.");
        Node card = Game.Find("Popup"), medallion = Game.Find("Popup/Top");
        Assert.Equal(400, card.Width);
        // The card and the medallion that rises above it are centred together: the lower edge of
        // one and the upper edge of the other are equally far from 384, half of 768.
        Assert.Equal(384, (Edge(card, top: false) + Edge(medallion, top: true)) / 2, 0.5f);

        // The popup is now higher than the window, and can be scrolled to its buttons.
        Game.App.Screen.Resize(new Vector2(1024, 768), 1);
        // Twelve lines of at least 60 make 720, and with the title and the buttons the card
        // exceeds 768.
        for (int i = 0; i < 12; i++) Labels.Body(card.Get<PopupBody>()!.Content, Words.Plain("One more line")).Node.Add(new LayoutItem { MinHeight = 60 });
        Game.Step(2);
        Assert.True(card.Height > 768);
        // An overlong popup starts at its top, with a margin of 16: 768 - 16 = 752. After
        // scrolling to the end, the same margin is left at the bottom.
        Assert.Equal(752, Edge(medallion, top: true), 0.5f);
        Game.TurnWheel(Manager.Node.Position, new Vector2(0, -20));
        Game.StepSeconds(1);
        Assert.Equal(16, Edge(card, top: false), 0.5f);
        Game.Tap("Later");
        _stage.Play("wait");
        Assert.Equal("shelf", Manager.GetTop()?.ScreenId);

        static float Edge(Node node, bool top) => node.ToScreen(top ? node.Rect.Max : node.Rect.Min).Y;
    }

    [Fact]
    public void Enter_accepts_an_offer_opened_with_the_mouse_and_escape_declines_it()
    {
        // This tap makes the mouse the last device used. Enter must still reach the main button of
        // the offer, though nobody moved the focus there with the keyboard.
        Game.Tap("Cell 3");
        var offer = Manager.Open<Offer>();
        _stage.Play("wait");
        Game.Type(Key.Enter);
        // The handler only counts, so the offer stays open and Escape can be tried on the same
        // window.
        Assert.Equal(1, offer.Taken);
        Game.Type(Key.Escape);
        _stage.Play("wait");
        Assert.False(Manager.IsOpened<Offer>());
    }

    [Fact]
    public void The_blurred_screen_behind_a_popup_follows_the_window_size()
    {
        new Node("Left half", Album.Node) { AnchorMin = Vector2.Zero, AnchorMax = new(0.5f, 1) }.Add(new PlainColor { Color = SKColors.Red });
        Manager.Open<Offer>();
        _stage.Play("wait");
        Game.App.Screen.Resize(new Vector2(1600, 768), 1);
        // The red part now ends at 400 of 1600 pixels. A backdrop that was merely stretched would
        // still be red up to 800, and so at 600 too.
        Album.Node.Find("Left half")!.AnchorMax = new(0.25f, 1); // added above
        Game.Step(2);
        using var picture = Game.TakePicture();
        Assert.True(Red(200) > Red(600) + 30, "The red part must now be a quarter of the width.");
        Assert.Equal(Red(700), Red(1500), 6f);

        // Subtracting blue removes grey brightness, so that only the tint counts and not how light
        // the backdrop is.
        float Red(int x) => picture.GetPixel(x, 20).Red - picture.GetPixel(x, 20).Blue;
    }

    [Fact]
    public void A_popup_adds_no_backdrop_when_there_already_is_one()
    {
        Manager.Open<Behind>(isPopup: true);
        _stage.Play("wait");
        // Behind already blurs the screen, so the offer must not bring a second backdrop.
        Manager.Open<Offer>();
        _stage.Play("wait");
        Assert.Null(Manager.GetController<Offer>()?.Node.GetBelow<PopupBackdrop>());
    }

    [Fact]
    public void A_popup_over_another_one_hides_it_and_keeps_the_same_backdrop()
    {
        var rows = Manager.Open<Rows>();
        _stage.Play("wait");
        // The corner lies outside the popups and shows the backdrop alone. Equal colours before
        // and after mean that it was neither removed nor doubled.
        var before = Corner();
        var offer = Manager.Open<Offer>();
        _stage.Play("wait");
        Assert.Equal((false, true), (Has<Sheet>(rows), Has<PopupBody>(offer)));
        Assert.Equal(before, Corner());
        Game.Tap("Later");
        _stage.Play("wait");
        Assert.True(Has<Sheet>(rows));
        Assert.Equal(before, Corner());

        // Closing the covered popup keeps the backdrop for the visible one.
        Manager.Open<Offer>();
        _stage.Play("wait");
        // Closes the window below while the offer covers it. The offer must stay, and so must the
        // backdrop, which both have used.
        Manager.Close<Rows>();
        _stage.Play("wait");
        Assert.True(Has<PopupBody>(offer));
        Assert.Equal(before.Blue, Corner().Blue, 8f);

        // A covered popup that is opened again comes to the front and covers the other one.
        Manager.Open<Rows>();
        _stage.Play("wait");
        Manager.Open<Offer>();
        _stage.Play("wait");
        // The variables from the start are still valid, as opening a window type again brings back
        // the same controller.
        Assert.Equal((false, true), (Has<Sheet>(rows), Has<PopupBody>(offer)));
        _stage.Play("back; wait");
        Assert.Equal((true, false), (Has<Sheet>(rows), Has<PopupBody>(offer)));

        // The content of a covered popup is hidden, so a search below its window finds nothing
        // until it is in front again.
        static bool Has<T>(Component window) where T : Component => window.Node.GetBelow<T>() != null;
        SKColor Corner()
        {
            using var picture = Game.TakePicture();
            return picture.GetPixel(8, 8);
        }
    }

    [Fact]
    public void A_sheet_is_as_high_as_its_rows_and_scrolls_when_they_do_not_fit()
    {
        var rows = Manager.Open<Rows>();
        _stage.Play("wait");
        // Two rows fit, and the sheet takes their height. Thirty rows need at least 30 * 50 =
        // 1500, so the height stops at 768 - 32 = 736 and the rest has to be scrolled.
        foreach (var (count, height) in ((int, float)[])[(2, Sheet.Head + 2 * 50 + 14 + 20), (30, 768 - 32)])
        {
            rows.Show(count);
            Game.Step(2);
            Assert.Equal(height, Game.Find("Sheet").Height, 0.5f);
        }
        // Far enough to reach the end, so that the last row can be tapped. The button of the sheet
        // then closes it.
        Game.TurnWheel(Manager.Node.Position, new Vector2(0, -40));
        Game.StepSeconds(1);
        Game.Tap("Row 29");
        Game.Tap("Sheet/Button");
        _stage.Play("wait");
        Assert.Equal("shelf", Manager.GetTop()?.ScreenId);
    }

    [Theory]
    [InlineData("Album", 0)]
    [InlineData("The longest title that any screen ever had in this game", -30)]
    public void A_title_leaves_the_centre_only_when_it_needs_the_space(string title, float aside)
    {
        Album.Title.SetText(Words.Plain(title));
        Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        Game.Step(3);
        var node = Album.Title.Node;
        // The window is 768 wide, so its centre is at 384. The short title must lie between 359
        // and 409, and the long one between 329 and 379, which rules out the centre.
        Assert.Equal(384 + aside, node.ToScreen(node.Rect.Middle).X, 25f);
        var shop = Game.Find("Shop");
        // However long the title is, it must end before the shop button begins.
        Assert.True(node.ToScreen(node.Rect.Max).X < shop.ToScreen(shop.Rect.Min).X);
    }

    [Fact]
    public void A_title_is_centred_in_the_first_frame_after_the_window_was_resized()
    {
        Album.Title.SetText(Words.Plain("Album"));
        foreach (var size in (ReadOnlySpan<Vector2>)[new(800, 1000), new(1280, 960)])
        {
            // The steps come before the resize, so the first size gets three frames to settle,
            // while the second is followed only by the single step below. A title that needs
            // another frame to be centred fails at 640, half of 1280.
            Game.Step(3);
            Game.App.Screen.Resize(size, 1);
        }
        Game.Step();
        var node = Album.Title.Node;
        Assert.Equal(640, node.ToScreen(node.Rect.Middle).X, 1f);
    }

    /// <summary>
    /// A cell of the list is a whole row of the grid. Single throws if no row or more than one
    /// contains the given number. Places in a row that are not in use are inactive and left out.
    /// </summary>
    private IEnumerable<string> Row(int first) =>
        Album.Grid.List.Cells.Single(c => c.Node.Find($"Cell {first}") != null).Node.Children.Where(c => c.Active)
            .Select(c => c.GetBelow<Text>()?.Content ?? "");

    /// <summary>
    /// Reads the number from the name of the first cell in the first row, so "Cell 60" gives 60.
    /// </summary>
    private int First() => int.Parse(Album.Grid.List.Cells[0].Node.Children[0].Name.Split(' ')[1]);

    private sealed class Shelf(ScreenFrame screen, CellGrid<Text> grid, SimpleButton shop) : AbstractWindowViewController
    {
        public override string ScreenId => "shelf";

        public CellGrid<Text> Grid => grid;

        public Text Title => screen.Title!; // set in Build

        public string Word { get; set; } = "";

        public List<string> Heard { get; } = [];

        public static Shelf Build(Node window)
        {
            var screen = ScreenFrame.Put(window, Words.Plain("Shelf"));
            var shop = Buttons.Secondary(screen.Right, Words.Plain("Shop"));
            shop.Node.Name = "Shop";
            // The function builds one cell and returns its text, which the grid hands to Refresh
            // together with the index.
            return new Shelf(screen, screen.PutGrid(cell =>
            {
                cell.Add(new PlainColor());
                cell.Add(new SimpleButton());
                return new Node("Text", cell).Add(new Text());
            }), shop);
        }

        /// <summary>
        /// Runs again when the screen comes back or a popup over it closes, and so picks up a
        /// changed Word. The grid may reuse a cell for another index, hence the text depends on the
        /// index alone.
        /// </summary>
        protected override void Refresh() => grid.Show(200, (cell, index) => cell.Content = $"{Word}{index}");

        /// <summary>
        /// Adds the handlers without removing any. The first test relies on the window dropping the
        /// old ones before this runs again.
        /// </summary>
        protected override void OnSubscribe()
        {
            grid.Subscribe(index => Heard.Add($"cell {index}"));
            shop.Subscribe(() => Heard.Add("shop"));
        }
    }

    private sealed class Offer(SimpleButton take) : AbstractWindowViewController
    {
        public override string ScreenId => "offer";

        public int Taken { get; private set; }

        public static Offer Build(Node window)
        {
            var popup = PopupFrame.Put(window, new Medallion("gift-color"), Words.Plain("An offer"), Words.Plain("Take it or leave it."));
            var take = Buttons.Coin(popup.Buttons, Words.Plain("Take it"), 90);
            // The name is what the tests tap. GoesBack closes the offer through the manager, so
            // that Offer needs no handler for it, and Escape presses this button as well.
            Buttons.Text(popup.Buttons, Words.Plain("Later")).GoesBack().Node.Name = "Later";
            return new Offer(take);
        }

        protected override void OnSubscribe() => take.Subscribe(() => Taken++);
    }

    private sealed class Rows(Sheet sheet) : AbstractWindowViewController
    {
        public override string ScreenId => "rows";

        public static Rows Build(Node window) => new(PopupFrame.PutSheet(window, Words.Plain("Rows"), CommonTexts.Ok));

        /// <summary>
        /// Only adds what is missing: after 2 rows, a count of 30 creates the rows 2 to 29. A
        /// smaller count removes nothing.
        /// </summary>
        public void Show(int count)
        {
            for (int i = sheet.Column.Children.Count; i < count; i++)
            {
                var row = new Node($"Row {i}", sheet.Column);
                row.Add(new LayoutItem { MinHeight = 50 });
                // Lets the row receive taps, which a node with a layout alone would not.
                row.Add(new InputCatcher());
            }
        }
    }

    /// <summary>
    /// A window that consists of nothing but a blurred view of what lies behind it.
    /// </summary>
    private sealed class Behind : AbstractWindowController<BlurBackView>
    {
        public override string ScreenId => "behind";

        protected override void OnSubscribe() { }
    }
}
