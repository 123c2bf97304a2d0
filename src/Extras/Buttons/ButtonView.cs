/*
 * Turns presses and releases into down and up signals and shrinks the node in between. Both
 * handlers first check IsAccepted, which combines the button's own settings with static switches
 * shared by all buttons. From OnCreate on, a tag that isn't empty is also registered in a static
 * dictionary, which GetButtonViewWithTag searches. Subclasses can change single steps by
 * overriding the virtual methods that the handlers call.
 */
namespace Twinsight.Framework.UI.Kit;

/// <summary>A button that shrinks while pressed, can be found by a tag, and can be disabled together with all others.</summary>
public class ButtonView : Component, IPressListener
{
    private const float PressedScale = 0.95f, Seconds = 0.05f;

    private static readonly Dictionary<string, ButtonView> Tagged = [];

    private string _btnTag = "";
    private Vector2 _defaultScale = Vector2.One;
    /// <summary>
    /// Until OnCreate sets this, a new tag is only stored; OnCreate then registers the latest one.
    /// </summary>
    private bool _hasBegun;

    public event Action? OnButtonDownSignal;
    public event Action? OnButtonUpSignal;

    /// <summary>Whether all buttons are disabled, except the one with <see cref="ExceptBtnTag"/> and those that tutorials can't disable.</summary>
    public static bool DisableAllFromTutorial { get; set; }

    /// <summary>Whether all buttons are disabled, without exception.</summary>
    public static bool DisableAllFromScreen { get; set; }

    public static string ExceptBtnTag { get; set; } = "";

    public string BtnTag
    {
        get => _btnTag;
        set
        {
            // The dictionary is keyed by the tag, so the old entry must go before the field
            // changes.
            if (_hasBegun) Unregister();
            _btnTag = value;
            if (_hasBegun) Register();
        }
    }

    public bool CanBeDisabledFromTutorial { get; init; } = true;

    public virtual bool Interactable { get; set; } = true;

    /// <summary>Whether the button is in a scrolling list, where a release after a drag doesn't count as a click.</summary>
    public bool IsScrolled { get; init; }

    public bool EnableEffect { get; init; } = true;

    /// <summary>
    /// With DisableAllFromTutorial set and ExceptBtnTag "play", a button tagged "play" still
    /// reacts, but DisableAllFromScreen or its own Interactable can still block it.
    /// </summary>
    private bool IsAccepted => Interactable && !DisableAllFromScreen && (!DisableAllFromTutorial || !CanBeDisabledFromTutorial || CheckTag(_btnTag));

    /// <summary>
    /// An empty tag never matches, so the default ExceptBtnTag doesn't exempt untagged buttons.
    /// </summary>
    public static bool CheckTag(string tag) => tag.Length > 0 && tag == ExceptBtnTag;

    public static ButtonView? GetButtonViewWithTag(string tag)
    {
        if (tag.Length > 0 && Tagged.TryGetValue(tag, out var button)) return button;
        Log.Warn($"There is no ButtonView with the tag '{tag}'.");
        return null;
    }

    public virtual void OnPress(Pointer pointer)
    {
        if (IsAccepted) PressBegan();
    }

    public virtual void OnRelease(Pointer pointer)
    {
        if (!IsAccepted) return;
        // A drag in a scrolling list raises no up signal, but the button still returns to its size
        // below.
        if (!IsScrolled || !pointer.IsDragging) PressEnded();
        ReleaseBack();
    }

    protected virtual void PressBegan()
    {
        OnButtonDownSignal?.Invoke();
        if (EnableEffect) Node.ScaleTo(PressedScale, Seconds).OnEnd(PressAnimationEnded);
    }

    protected virtual void PressAnimationEnded() { }

    protected virtual void ReleaseBack()
    {
        if (EnableEffect) Node.ScaleTo(_defaultScale, Seconds);
    }

    protected virtual void PressEnded() => OnButtonUpSignal?.Invoke();

    protected override void OnCreate()
    {
        (_defaultScale, _hasBegun) = (Node.Scale, true);
        Register();
    }

    protected override void OnDestroy() => Unregister();

    private void Register()
    {
        if (_btnTag.Length == 0) return;
        if (Tagged.TryGetValue(_btnTag, out var other))
        {
            Log.Warn(other.IsDestroyed
                ? $"Another ButtonView already has the tag '{_btnTag}'."
                : $"Another ButtonView already has the tag '{_btnTag}': '{other.Node.Name}'.");
            // A living owner keeps the tag and this button can't be found by it; a destroyed owner
            // is replaced.
            if (!other.IsDestroyed) return;
        }
        Tagged[_btnTag] = this;
    }

    private void Unregister()
    {
        if (_btnTag.Length > 0 && !Tagged.Remove(_btnTag)) Log.Warn($"There is no ButtonView with the tag '{_btnTag}'.");
    }
}
