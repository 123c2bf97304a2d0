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

/// <summary>Remembers which listener belongs to which action and value, so that it can be taken off again.</summary>
internal sealed class ClickActions
{
    private readonly List<(Delegate Action, object? Value, Action Listener)> _bound = [];

    public Action Bind<T>(Action<T> action, T value)
    {
        void Listener() => action(value);
        _bound.Add((action, value, Listener));
        return Listener;
    }

    /// <summary>The listener that was bound last for the same action and value; null when there is none.</summary>
    public Action? Release<T>(Action<T> action, T value)
    {
        int index = _bound.FindLastIndex(b => b.Action.Equals(action) && Equals(b.Value, value));
        if (index < 0) return null;
        var listener = _bound[index].Listener;
        _bound.RemoveAt(index);
        return listener;
    }

    public void Clear() => _bound.Clear();
}

/// <summary>The sound of a click on anything in the interface; the game says how it is played.</summary>
public static class ClickSound
{
    /// <summary>Plays the game's sound "Click"; null while there is none.</summary>
    public static Action? Player { get; set; }

    public static void Play() => Player?.Invoke();
}
