namespace Twinsight.Framework.UI.Themes;

/// <summary>Themes many things with one component.</summary>
public abstract class ThemedListBase<T> : ThemedComponent
{
    private readonly List<T> _elements = [];

    public IReadOnlyList<T> Elements => _elements;

    /// <summary>Adds an element; it takes the current theme at once, on a hidden node when that is shown again.</summary>
    public void Add(T? element)
    {
        if (element == null) return;
        _elements.Add(element);
        if (Node is { ActiveInTree: true }) Apply(element);
        else ForgetTheme();
    }

    protected abstract void Apply(T element);

    protected override void OnApply()
    {
        foreach (var element in _elements) Apply(element);
    }
}
