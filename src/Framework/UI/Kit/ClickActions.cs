namespace Twinsight.Framework.UI.Kit;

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
