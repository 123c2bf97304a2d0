namespace Twinsight.Framework.UI.Kit;

/// <summary>Runs an action fifty times a second for as long as its node is pressed.</summary>
public sealed class SimpleTrigger : Component, IPressListener
{
    private Action? _action;
    private bool _clickState;

    public void Subscribe(Action onClick) => _action = onClick;

    public void Unsubscribe() => _action = null;

    public void OnPress(Pointer pointer) => _clickState = true;

    public void OnRelease(Pointer pointer) => _clickState = false;

    protected override void OnFixedUpdate()
    {
        if (_clickState) _action?.Invoke();
    }

    protected override void OnDisable() => _clickState = false;
}
