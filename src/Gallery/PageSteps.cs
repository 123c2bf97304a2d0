namespace Twinsight.Gallery;

/// <summary>What can be tried on a page, in its order. The gallery offers the next step as a button; the tests take them all.</summary>
public sealed class PageSteps
{
    private readonly List<(string Name, bool IsCheck, Func<bool> Take)> _steps = [];

    /// <summary>The name of the next step; null after the last one.</summary>
    public string? Next => Taken < _steps.Count ? _steps[Taken].Name : null;

    /// <summary>Whether the next step only looks, and changes nothing.</summary>
    public bool IsNextCheck => Taken < _steps.Count && _steps[Taken].IsCheck;

    public int Taken { get; private set; }

    public int Count => _steps.Count;

    /// <summary>Does something to the page, as a player would.</summary>
    public PageSteps Do(string name, Action step) => Add(name, false, () =>
    {
        step();
        return true;
    });

    /// <summary>Says what must hold after the steps before it.</summary>
    public PageSteps Check(string name, Func<bool> holds) => Add(name, true, holds);

    /// <summary>Takes the next step; false when what it checks does not hold.</summary>
    public bool Take() => _steps[Taken++].Take();

    private PageSteps Add(string name, bool isCheck, Func<bool> take)
    {
        _steps.Add((name, isCheck, take));
        return this;
    }
}
