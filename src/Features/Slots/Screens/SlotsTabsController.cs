namespace Twinsight.Slots;

/// <summary>The strip on which the tabs of the tournament's screen lie side by side; it slides to the selected one.</summary>
public sealed class SlotsTabsController : Component
{
    private const float AnimationDuration = 0.33f;

    private readonly Node _content;
    private readonly SlotsTabBase[] _tabs;
    private int _index;
    private float _width;
    private bool _isSubscribed;
    private Tween? _tween;

    private SlotsTabsController(Node content, SlotsTabBase[] tabs) => (_content, _tabs) = (content, tabs);

    /// <summary>Raised when a tab wants the player to stay where he is (true), and when he may go again.</summary>
    public event Action<bool>? BlockChanged;

    public SlotsTabBase Selected => _tabs[_index];

    internal static SlotsTabsController Put(Node place, params SlotsTabBase[] tabs)
    {
        var strip = new Node("Strip", place).Stretch();
        var controller = place.Add(new SlotsTabsController(strip, tabs));
        for (int i = 0; i < tabs.Length; i++) new Node($"Tab {i}", strip).Add(tabs[i]);
        return controller;
    }

    public void Initialize(SlotsController slots)
    {
        foreach (var tab in _tabs)
        {
            tab.Initialize(slots);
            tab.BlockChanged += isBlocked => BlockChanged?.Invoke(isBlocked);
        }
        BuildLayout();
    }

    public void Open(SlotsScreenVcSettings settings)
    {
        foreach (var tab in _tabs) tab.Settings = settings;
    }

    /// <summary>Shows a tab at once.</summary>
    public void ShowLogic(int index)
    {
        _index = index;
        BuildLayout();
        Selected.BeforeFocus();
    }

    public void HideLogic()
    {
        _tween?.Stop();
        foreach (var tab in _tabs) tab.AfterUnfocus();
    }

    /// <summary>Slides to another tab, which takes the input when it stands there.</summary>
    public void Select(int index)
    {
        var old = Selected;
        _index = index;
        old.Unsubscribe();
        Selected.BeforeFocus();
        _tween?.Stop();
        _width = Node.Width;
        _tween = _content.OffsetXTo(PlaceOf(index), AnimationDuration).Ease(Easing.OutQuad).OnEnd(() =>
        {
            foreach (var tab in _tabs)
                if (tab != Selected) tab.AfterUnfocus();
            // A popup may have come meanwhile.
            if (_isSubscribed) Selected.Subscribe();
        });
    }

    public void Subscribe()
    {
        _isSubscribed = true;
        // One that is on its way begins when it is there.
        if (_tween is not { IsActive: true }) Selected.Subscribe();
    }

    public void Unsubscribe()
    {
        _isSubscribed = false;
        Selected.Unsubscribe();
    }

    protected override void OnResize()
    {
        // It would end where the tab was before.
        if (Node.Width != _width) _tween?.Complete();
        BuildLayout();
    }

    private void BuildLayout()
    {
        for (int i = 0; i < _tabs.Length; i++) _tabs[i].Node.Stretch(i * Node.Width, 0, -i * Node.Width);
        if (_tween is not { IsActive: true }) _content.Offset = new Vector2(PlaceOf(_index), 0);
    }

    private float PlaceOf(int index) => -index * Node.Width;
}

/// <summary>One tab of the tournament's screen.</summary>
public abstract class SlotsTabBase : Component
{
    /// <summary>Raised when the player has to stay on this tab (true), and when he may go again.</summary>
    public event Action<bool>? BlockChanged;

    /// <summary>Whether there is something to show.</summary>
    public virtual bool CanOpenTab => true;

    /// <summary>How the screen was opened.</summary>
    public SlotsScreenVcSettings Settings { get; set; } = new(false, default);

    /// <summary>Whether it takes input.</summary>
    protected bool IsSubscribed { get; private set; }

    // Set by Initialize, before anything else can happen to the tab.
    protected SlotsController Slots { get; private set; } = null!;

    public void Initialize(SlotsController slots)
    {
        Slots = slots;
        OnInitialize();
        Node.Active = false;
    }

    public void Subscribe()
    {
        if (IsSubscribed) return;
        IsSubscribed = true;
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        if (!IsSubscribed) return;
        IsSubscribed = false;
        OnUnsubscribe();
    }

    /// <summary>The tab comes into view.</summary>
    public virtual void BeforeFocus() => Node.Active = true;

    /// <summary>The tab has left the view.</summary>
    public virtual void AfterUnfocus() => Node.Active = false;

    /// <summary>The tournament has ended; when the tab has shown how, it goes on with what it is given.</summary>
    public virtual void ProceedEventFinished(Action action) => action();

    protected virtual void OnInitialize() { }

    protected abstract void OnSubscribe();

    protected abstract void OnUnsubscribe();

    protected void InvokeBlockChanged(bool isBlocked) => BlockChanged?.Invoke(isBlocked);
}
