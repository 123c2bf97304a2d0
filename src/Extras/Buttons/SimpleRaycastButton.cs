/*
 * Passes clicks and presses on to subscribed actions. SimpleRaycastButton gives plain actions
 * straight to the node's Button but routes actions with a value through _actions, so removal must
 * take the same route. SimpleTrigger instead checks a flag that the press and release events set.
 */
namespace Twinsight.Framework.UI.Kit;

/// <summary>An invisible clickable area without a click sound.</summary>
public class SimpleRaycastButton : InputCatcher
{
    private readonly ClickActions _actions = new();
    private Button? _button;

    private Button Button => _button ??= Node.GetOrAdd<Button>();

    public virtual void Subscribe(Action onClick) => ClickActions.Add(Button, onClick);

    public virtual void Subscribe<T>(Action<T> onClick, T value) => _actions.Add(Button, onClick, value);

    public virtual void Unsubscribe<T>(Action<T> onClick, T value) => _actions.Remove(Button, onClick, value);

    public virtual void Unsubscribe(Action onClick) => Button.Clicked -= onClick;

    public virtual void UnsubscribeAll()
    {
        Button.ClearListeners();
        _actions.Clear();
    }
}

/// <summary>Calls an action fifty times a second while its node is pressed.</summary>
public sealed class SimpleTrigger : Component, IPressListener
{
    private Action? _action;
    private bool _clickState;

    /// <summary>
    /// Holds a single action; a second call replaces the first.
    /// </summary>
    public void Subscribe(Action onClick) => _action = onClick;

    public void Unsubscribe() => _action = null;

    public void OnPress(Pointer pointer) => _clickState = true;

    public void OnRelease(Pointer pointer) => _clickState = false;

    protected override void OnFixedUpdate()
    {
        if (_clickState) _action?.Invoke();
    }

    /// <summary>
    /// Without this, a node disabled while pressed could go on calling the action once enabled
    /// again.
    /// </summary>
    protected override void OnDisable() => _clickState = false;
}
