namespace Twinsight.Slots;

/// <summary>Arranges the tabs of the tournament's screen side by side, and slides to the selected one.</summary>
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

    /// <summary>Raised with true when the player must stay on the selected tab, and with false when the player may leave it again.</summary>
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

    /// <summary>Shows a tab without an animation.</summary>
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

    /// <summary>Slides to another tab. The tab accepts input after the animation.</summary>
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
            // A popup may have opened in the meantime.
            if (_isSubscribed) Selected.Subscribe();
        });
    }

    public void Subscribe()
    {
        _isSubscribed = true;
        // During an animation, the tab is subscribed at its end.
        if (_tween is not { IsActive: true }) Selected.Subscribe();
    }

    public void Unsubscribe()
    {
        _isSubscribed = false;
        Selected.Unsubscribe();
    }

    protected override void OnResize()
    {
        // The animation would end at the old position of the tab.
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

/// <summary>A tab of the tournament's screen.</summary>
public abstract class SlotsTabBase : Component
{
    /// <summary>Raised with true when the player must stay on this tab, and with false when the player may leave it again.</summary>
    public event Action<bool>? BlockChanged;

    /// <summary>Whether the tab has anything to show.</summary>
    public virtual bool CanOpenTab => true;

    /// <summary>The arguments with which the screen was opened.</summary>
    public SlotsScreenVcSettings Settings { get; set; } = new(false, default);

    /// <summary>Whether the tab accepts input.</summary>
    protected bool IsSubscribed { get; private set; }

    // Set in Initialize, before the tab is used.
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

    /// <summary>Called when the tab comes into view.</summary>
    public virtual void BeforeFocus() => Node.Active = true;

    /// <summary>Called when the tab has left the view.</summary>
    public virtual void AfterUnfocus() => Node.Active = false;

    /// <summary>Called when the tournament has ended. The tab shows the final state, then runs the action.</summary>
    public virtual void ProceedEventFinished(Action action) => action();

    protected virtual void OnInitialize() { }

    protected abstract void OnSubscribe();

    protected abstract void OnUnsubscribe();

    protected void InvokeBlockChanged(bool isBlocked) => BlockChanged?.Invoke(isBlocked);
}
