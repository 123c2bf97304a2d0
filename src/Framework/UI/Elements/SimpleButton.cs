namespace Twinsight.Framework.UI.Kit;

/// <summary>Connects a screen's actions with the button on the same node; every click sounds first.</summary>
/// <remarks>What a window subscribes when it gets the input is taken off again when it loses it.</remarks>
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

    public virtual void Subscribe(Action onClick)
    {
        Button.Clicked += onClick;
        ButtonListeners.Note(this, () => Unsubscribe(onClick));
    }

    public virtual void Subscribe<T>(Action<T> onClick, T value)
    {
        Button.Clicked += _actions.Bind(onClick, value);
        ButtonListeners.Note(this, () => Unsubscribe(onClick, value));
    }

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

/// <summary>What began to listen to buttons within one call, so that all of it can be taken off together.</summary>
internal sealed class ButtonListeners
{
    private static ButtonListeners? _recording;

    private readonly List<Action> _ends = [];

    /// <summary>Does what a window does when it gets the input; if that fails, nothing listens.</summary>
    public void Record(Action subscribe)
    {
        // One window may open another meanwhile.
        var outer = _recording;
        _recording = this;
        try
        {
            subscribe();
        }
        catch
        {
            LetGo();
            throw;
        }
        finally
        {
            _recording = outer;
        }
    }

    public void LetGo()
    {
        foreach (var end in _ends) end();
        _ends.Clear();
    }

    /// <param name="end">Takes the listener off.</param>
    public static void Note(Component button, Action end)
    {
        // A list's cell listens to its own buttons for as long as it lives, whoever had the list filled.
        if (_recording != null && button.Node.GetAbove<ListCell>() == null) _recording._ends.Add(end);
    }
}

/// <summary>The sound of a click on anything in the interface; the game says how it is played.</summary>
public static class ClickSound
{
    /// <summary>Plays the game's sound "Click"; null while there is none.</summary>
    public static Action? Player { get; set; }

    public static void Play() => Player?.Invoke();
}
