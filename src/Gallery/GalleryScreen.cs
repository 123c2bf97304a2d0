using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>The gallery's window: the list of pages, switches for device, theme and language, and the chosen page.</summary>
public sealed class GalleryScreen : Component
{
    private const float SideWidth = 208, Margin = 16, RowHeight = 36;

    private int _page;
    private DeviceForm _device;
    private string _language = "";
    private Vector2 _scrolled;
    private Node? _stage;

    /// <summary>The steps that can be tried on the current page.</summary>
    public PageSteps Steps { get; private set; } = new();

    /// <param name="page">The page to open first; null opens the first one in the list.</param>
    public static void Show(DeviceForm device, GalleryPage? page = null)
    {
        UseTheme(App.Current.Device.IsDark);
        var canvas = new Node("Gallery");
        canvas.Add(new Canvas { ReferenceSize = SizeOf(DeviceForm.Tablet) });
        int first = page == null ? 0 : GalleryPages.All.ToList().IndexOf(page);
        canvas.Add(new GalleryScreen { _page = first, _device = device, _language = GalleryLanguage.Use().GetActual() });
    }

    /// <summary>Shows a single page that fills the window, for a screenshot.</summary>
    /// <param name="steps">Receives the steps that can be tried on the page.</param>
    public static void ShowOnly(GalleryPage page, DeviceForm device, PageSteps? steps = null)
    {
        UseTheme(App.Current.Device.IsDark);
        GalleryLanguage.Use();
        ChosenDevice.Use(device);
        ShowOnly(page, steps ?? new PageSteps());
    }

    /// <summary>Builds a page that fills the window, in the current theme, language and device.</summary>
    public static Node ShowOnly(GalleryPage page, PageSteps steps)
    {
        var canvas = new Node("Gallery");
        canvas.Add(new Canvas { ReferenceSize = ScreenUtils.SmallestCanvas });
        BuildPage(page, canvas, LocalizationController.Instance?.IsArabic() == true, steps);
        return canvas;
    }

    protected override void OnStart() => Build();

    protected override void OnResize() => FitStage();

    protected override void OnUpdate()
    {
        var input = App.Current.Input;
        int step = input.WasPressed(Key.PageDown) ? 1 : input.WasPressed(Key.PageUp) ? -1 : 0;
        if (step != 0) Open((_page + step + GalleryPages.All.Count) % GalleryPages.All.Count);
    }

    /// <summary>Shows a page by its index in the list.</summary>
    public void Open(int page)
    {
        _page = page;
        Build();
    }

    // Rebuilds everything after each change: this is fast, and shows each page from its beginning.
    private void Build()
    {
        while (Node.Children.Count > 0) Node.Children[^1].DestroyNow();
        AddBackground(new Node("Ground", Node).Stretch());
        BuildSide();
        BuildStage();
    }

    private void BuildSide()
    {
        var side = new Node("Side", Node).Stretch(0, Margin, 0, Margin).Inset(Edge.Left, Margin, SideWidth);
        side.Add(new Plate { Radius = 24, Color = Surface, Shadows = Low });
        Put(side, new Image(Icons.Get("logo")) { Fit = PictureFit.Inside }, 16, 18, 34, 34);
        Put(side, new Text("Gallery", 24, 800, Ink) { Wraps = false, Align = new(HorizontalAlign.Left, VerticalAlign.Capline) }, 60, 18, 130, 34);
        Node? chosen = null;
        var list = new Node("Pages", side).Stretch(12, 66, 12, 122).Add(new ScrollArea());
        list.Content.Height = GalleryPages.All.Count * RowHeight;
        for (int i = 0; i < GalleryPages.All.Count; i++)
        {
            int page = i;
            var name = GalleryPages.All[i].Name;
            var row = AddChoice(list.Content, char.ToUpperInvariant(name[0]) + name[1..].Replace('-', ' '), i == _page, isRow: true, () => Open(page));
            row.Name = name;
            row.At(0, i * RowHeight + 2, SideWidth - 24, RowHeight - 4);
            if (i == _page) chosen = row;
        }
        list.Scrolled = _scrolled;
        if (chosen != null) list.Reveal(chosen);
        list.Moved += () => _scrolled = list.Scrolled;

        float left = 12;
        foreach (var device in Enum.GetValues<DeviceForm>()) Switch(device.ToString(), 59, 61, device == _device, () => _device = device);
        left = 12;
        Switch("Dark", 59, 27, IsDark, () => UseTheme(!IsDark));
        // A button that steps through the languages, because there are too many for one button each.
        var languages = LocalizationController.Instance?.GetLanguagesListUnique() ?? [];
        Switch("Language", 121, 27, isOn: false, () => _language = languages[(languages.IndexOf(_language) + 1) % languages.Count], $"Language: {_language}");

        void Switch(string name, float width, float up, bool isOn, Action change, string? text = null)
        {
            var chip = AddChoice(side, text ?? name, isOn, isRow: false, () => { change(); Build(); });
            (chip.Name, chip.Size, chip.Anchor, chip.Offset) = (name, new Vector2(width, 30), Vector2.Zero, new Vector2(left + width / 2, up));
            left += width + 3;
        }
    }

    private void BuildStage()
    {
        _stage = new Node("Stage", Node) { Size = SizeOf(_device) };
        var frame = new Node("Frame", _stage).Stretch(-8, -8, -8, -8);
        frame.Add(new Plate { Radius = 30, Color = IsDark ? Ink : SKColors.White, Shadows = Middle });
        var window = new Node("Window", _stage).Stretch();
        window.Add(new Mask { Radius = 22 });
        bool isMirrored = GalleryLanguage.Use(_language).IsArabic();
        ChosenDevice.Use(_device);
        ScreenUtils.Stage = _stage.Size;
        Steps = new PageSteps();
        BuildPage(GalleryPages.All[_page], window, isMirrored, Steps);
        FitStage();
        AddStepButton();
    }

    private static Vector2 SizeOf(DeviceForm device) => device switch
    {
        DeviceForm.Phone => new Vector2(375, 667),
        DeviceForm.Upright => new Vector2(768, 1024),
        _ => new Vector2(1024, 768),
    };

    private static void BuildPage(GalleryPage page, Node parent, bool isMirrored, PageSteps steps)
    {
        // Features report events to the device's modules, which only the program's window installs at its start.
        if (!NativeModules.IsInstalled) DesktopModules.Install(new PlatformSettings(), new PlayerPanels());
        var node = new Node(page.Name, parent).Stretch();
        page.Build(node, steps);
        if (isMirrored && page.IsMirrored) Mirror(node);
    }

    /// <summary>Adds a button below the list that runs the page's next step.</summary>
    private void AddStepButton(bool wentWell = true)
    {
        Node.Find("Step")?.DestroyNow();
        if (Steps.Count == 0) return;
        string name = Steps.Next ?? "All steps done";
        var step = AddChoice(Node, $"{Steps.Taken}/{Steps.Count}  {name}", isChosen: wentWell, isRow: false, () =>
        {
            if (Steps.Next != null) AddStepButton(Steps.Take());
        });
        step.Name = "Step";
        if (!wentWell) step.Get<Plate>()?.Color = Rose;
        (step.Size, step.AnchorMin, step.AnchorMax) = (new Vector2(SideWidth - 24, 30), Vector2.Zero, Vector2.Zero);
        step.Offset = new Vector2(Margin + SideWidth / 2, Margin + 98);
    }

    /// <summary>Scales the page to fit into the space beside the list.</summary>
    private void FitStage()
    {
        if (_stage == null) return;
        const float left = Margin + SideWidth, rim = Margin + 8;
        var room = Node.Size - new Vector2(left + rim * 2, rim * 2);
        _stage.Scale = new Vector2(Math.Max(0.1f, Math.Min(room.X / _stage.Width, room.Y / _stage.Height)));
        _stage.Offset = new Vector2(left / 2, 0);
    }

    /// <summary>Mirrors a page for right-to-left languages and keeps its texts readable.</summary>
    private static void Mirror(Node page)
    {
        page.Scale = new Vector2(-1, 1);
        foreach (var text in page.AllBelow<Text>())
        {
            // Localized texts mirror themselves.
            if (text.Node.Get<LocalizedRichComponent>() != null || text.Node.Get<RichBidiFlip>() != null) continue;
            text.Node.Scale *= new Vector2(-1, 1);
            var across = text.Align.Horizontal switch
            {
                HorizontalAlign.Left => HorizontalAlign.Right,
                HorizontalAlign.Right => HorizontalAlign.Left,
                var other => other,
            };
            text.Align = text.Align with { Horizontal = across };
        }
    }

    private static Node AddChoice(Node parent, string name, bool isChosen, bool isRow, Action choose)
    {
        var node = new Node(name, parent);
        node.Add(new Plate { Radius = Plate.Pill, Color = isChosen ? TealSoft : isRow ? Surface : Well });
        var label = new Node("Label", node).Stretch(left: isRow ? 14 : 0);
        label.Add(new Text(name, isRow ? 15 : 12, 700, isChosen ? TealText : Ink2)
        {
            Wraps = false,
            Align = new(isRow ? HorizontalAlign.Left : HorizontalAlign.Centre, VerticalAlign.Capline),
        });
        node.Add(new Button { Colors = new ControlColors { Hovered = new SKColor(0xF4, 0xF0, 0xF4) } }).Clicked += choose;
        return node;
    }
}
