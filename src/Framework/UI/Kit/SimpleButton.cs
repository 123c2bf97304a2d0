namespace Twinsight.Framework.UI.Kit;

/// <summary>Connects a screen's actions with the button on the same node; every click sounds first.</summary>
public class SimpleButton : Component
{
    private readonly ClickActions _actions = new();
    private Button? _button;

    /// <summary>The engine's button, which also says whether it can be pressed.</summary>
    public Button Button
    {
        get
        {
            if (_button != null) return _button;
            _button = Node.Need<Button>();
            _button.Clicked += ClickSound.Play;
            return _button;
        }
    }

    public bool Interactable
    {
        get => Button.Interactable;
        set => Button.Interactable = value;
    }

    public virtual void Subscribe(Action onClick) => Button.Clicked += onClick;

    public virtual void Subscribe<T>(Action<T> onClick, T value) => Button.Clicked += _actions.Bind(onClick, value);

    public virtual void Unsubscribe<T>(Action<T> onClick, T value) => Button.Clicked -= _actions.Release(onClick, value);

    public virtual void Unsubscribe(Action onClick) => Button.Clicked -= onClick;

    /// <summary>Takes all actions off; a click still sounds.</summary>
    public virtual void UnsubscribeAll()
    {
        Button.Forget();
        _actions.Clear();
        Button.Clicked += ClickSound.Play;
    }

    protected override void OnCreate() => _ = Button;
}
