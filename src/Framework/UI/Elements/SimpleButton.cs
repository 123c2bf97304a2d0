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

    public virtual void Subscribe(Action onClick) => ClickActions.Add(Button, onClick);

    public virtual void Subscribe<T>(Action<T> onClick, T value) => _actions.Add(Button, onClick, value);

    public virtual void Unsubscribe<T>(Action<T> onClick, T value) => _actions.Remove(Button, onClick, value);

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

/// <summary>Puts actions on a button, with a value if there is one, and finds them again when they are taken off.</summary>
internal sealed class ClickActions
{
    private readonly List<(Delegate Action, object? Value, Action Listener)> _bound = [];

    public static void Add(Button button, Action action)
    {
        button.Clicked += action;
        ButtonListeners.Note(button, () => button.Clicked -= action);
    }

    public void Add<T>(Button button, Action<T> action, T value)
    {
        void Listener() => action(value);
        _bound.Add((action, value, Listener));
        button.Clicked += Listener;
        ButtonListeners.Note(button, () => Remove(button, action, value));
    }

    /// <summary>Takes off what was added last for the same action and value, if anything was.</summary>
    public void Remove<T>(Button button, Action<T> action, T value)
    {
        int index = _bound.FindLastIndex(b => b.Action.Equals(action) && Equals(b.Value, value));
        if (index < 0) return;
        button.Clicked -= _bound[index].Listener;
        _bound.RemoveAt(index);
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
    public static void Note(Button button, Action end)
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
