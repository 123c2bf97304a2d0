namespace Twinsight.Gallery;

/// <summary>The developer panel: a sheet at the side of the running game, with a page for each feature. F12 opens and closes it.</summary>
/// <remarks>The game keeps running behind the panel. Published programs don't contain it.</remarks>
public sealed class DeveloperPanel : Component
{
    private const float Width = 408, Margin = 16, Head = 72, Foot = 68;

    private static readonly (string Name, Action<DeveloperRows> Build)[] Pages =
    [
        ("Levels", LevelDeveloperPage.Build), ("Player", SettingsDebugContent.Build), ("Picture pieces", CheatsController.Build), ("Daily challenge", DailyDeveloperPage.Build),
        ("Today's goals", TodaysGoalsDebugController.Build), ("Events", EventDeveloperPage.Build), ("Tournament", SlotsQdmWindow.Build), ("Awards", AwardsQdmWindow.Build),
        ("A/B tests", AbTestDeveloperPage.Build), ("Remote values", RemoteValueDeveloperPage.Build),
        ("Log", LogDeveloperPage.Build),
    ];

    private PanelLayer? _layer;
    private Node? _rows;
    private int _page;

    /// <summary>Creates the panel's component, which waits for F12 for as long as the program runs.</summary>
    public static void Start() => new Node(nameof(DeveloperPanel), App.Current.Scenes.Persistent.Root).Add(new DeveloperPanel());

    protected override void OnUpdate()
    {
        if (!App.Current.Input.WasPressed(Key.F12)) return;
        if (_layer.IsAlive()) _layer.Close();
        // The pages need the game's services, which exist once the A/B tests have started.
        else if (ProjectContext.IsProjectContext && ProjectContext.GetInstance<AbControllerTws>() is { AllTestsStarted.HasHappened: true }) Open();
    }

    private void Open()
    {
        _layer = PanelLayer.Open("Developer panel");
        _layer.CanGoBack = true;
        var screen = _layer.Content;
        var sheet = Cards.Put(screen, Tone.Surface, 28).Themed(static p => (p.Shadows, p.Edge) = (Elevation.Middle, new(1, Tones.Line))).Node;
        sheet.Name = "Sheet";
        sheet.Stretch(Margin, Margin, Margin, Margin);
        // The panel stands beside the game in landscape, and below it in portrait.
        if (screen.Width > screen.Height) sheet.Inset(Edge.Right, Margin, Math.Min(Width, screen.Width - 2 * Margin));
        else sheet.Inset(Edge.Bottom, Margin, screen.Height * 0.55f);

        var said = PutResultLine(sheet);
        var pages = DropDown.Put(sheet, [.. Pages.Select(static page => Words.Plain(page.Name))], page => Show(sheet, said, page), _page);
        float height = pages.Node.Height;
        pages.Node.Stretch(Margin, 0, Head).Inset(Edge.Top, Margin, height);
        Buttons.Round(sheet, "close").AtRight(Margin, Margin + (height - Measures.Of(48, phone: 40)) / 2).Subscribe(_layer.Close);
        Show(sheet, said, _page);
        App.Current.Input.Focus.Set(pages);
    }

    /// <summary>Adds the line at the bottom that shows the result of the last action.</summary>
    private static Text PutResultLine(Node sheet)
    {
        var plate = Cards.Inset(sheet, 16).Node;
        plate.Name = "Said";
        plate.Stretch(Margin, 0, Margin).Inset(Edge.Bottom, Margin, Foot - Margin);
        var said = Labels.Lines(plate, TypeStyle.Small, Words.Plain("")).Fill(12, 4, 12, 4);
        said.Align = new TextAlign(HorizontalAlign.Left, VerticalAlign.Middle);
        return said;
    }

    private void Show(Node sheet, Text said, int page)
    {
        _page = page;
        _rows?.Destroy();
        _rows = new Node("Rows", sheet).Stretch(0, Head, 0, Foot + 8);
        // The rows lie behind the drop-down list of pages, which covers them when it is open.
        _rows.ToBack();
        var area = _rows.Add(new ScrollArea());
        Say("F12 or Escape closes this panel.", isWrong: false);
        Pages[page].Build(area.Content.Add(new DeveloperRows(area, Say)));

        void Say(string text, bool isWrong)
        {
            said.SetText(Words.Plain(text));
            said.In(isWrong ? Tone.Rose : Tone.Ink2);
        }
    }
}
