namespace Twinsight.Framework.UI.Kit;

/// <summary>Adds actions to the button on the same node. Each click also plays a sound.</summary>
/// <remarks>Actions that a window adds in its OnSubscribe method are removed automatically when it loses the input.</remarks>
public class SimpleButton : Component
{
    private readonly ClickActions _actions = new();
    private Button? _button;

    /// <summary>The engine's button on the same node.</summary>
    public Button Button
    {
        get
        {
            if (_button != null) return _button;
            _button = Node.GetOrAdd<Button>();
            _button.Clicked += ClickSound.Play;
            return _button;
        }
    }

    public bool Interactable
    {
        get => Button.Interactable;
        set => Button.Interactable = value;
    }

    public virtual void Subscribe(Action onClick) => ClickActions.Add(Button, onClick);

    public virtual void Subscribe<T>(Action<T> onClick, T value) => _actions.Add(Button, onClick, value);

    public virtual void Unsubscribe<T>(Action<T> onClick, T value) => _actions.Remove(Button, onClick, value);

    public virtual void Unsubscribe(Action onClick) => Button.Clicked -= onClick;

    /// <summary>Removes all actions. Clicks still play a sound.</summary>
    public virtual void UnsubscribeAll()
    {
        Button.ClearListeners();
        _actions.Clear();
        Button.Clicked += ClickSound.Play;
    }

    protected override void OnCreate() => _ = Button;
}

/// <summary>Adds actions with or without a value to a button, and removes them again.</summary>
internal sealed class ClickActions
{
    private readonly List<(Delegate Action, object? Value, Action Listener)> _bound = [];

    public static void Add(Button button, Action action)
    {
        button.Clicked += action;
        ButtonListeners.Add(button, () => button.Clicked -= action);
    }

    public void Add<T>(Button button, Action<T> action, T value)
    {
        void Listener() => action(value);
        _bound.Add((action, value, Listener));
        button.Clicked += Listener;
        ButtonListeners.Add(button, () => Remove(button, action, value));
    }

    /// <summary>Removes the last listener that was added with this action and value, if there is one.</summary>
    public void Remove<T>(Button button, Action<T> action, T value)
    {
        int index = _bound.FindLastIndex(b => b.Action.Equals(action) && Equals(b.Value, value));
        if (index < 0) return;
        button.Clicked -= _bound[index].Listener;
        _bound.RemoveAt(index);
    }

    public void Clear() => _bound.Clear();
}

/// <summary>Records all button listeners that are added during a call, so that they can be removed together.</summary>
internal sealed class ButtonListeners
{
    private static ButtonListeners? _recording;

    private readonly List<Action> _ends = [];

    /// <summary>Runs the action and records the button listeners that it adds. If it throws, they are removed again.</summary>
    public void Record(Action subscribe)
    {
        // Recordings can be nested, because a window may open another one.
        var outer = _recording;
        _recording = this;
        try
        {
            subscribe();
        }
        catch
        {
            RemoveAll();
            throw;
        }
        finally
        {
            _recording = outer;
        }
    }

    public void RemoveAll()
    {
        foreach (var end in _ends) end();
        _ends.Clear();
    }

    /// <param name="end">Removes the listener.</param>
    public static void Add(Button button, Action end)
    {
        // Cells of lists keep the listeners on their own buttons, no matter which window has filled the list.
        if (_recording != null && button.Node.GetAbove<ListCell>() == null) _recording._ends.Add(end);
    }
}

/// <summary>The sound for clicks in the user interface.</summary>
public static class ClickSound
{
    /// <summary>Plays the sound. Set by the game; null for no sound.</summary>
    public static Action? PlayAction { get; set; }

    public static void Play() => PlayAction?.Invoke();
}
