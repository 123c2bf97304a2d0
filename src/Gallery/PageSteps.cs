namespace Twinsight.Gallery;

/// <summary>The steps that can be tried on a page, in order. The gallery runs the next one with a button; the tests run all of them.</summary>
public sealed class PageSteps
{
    private readonly List<(string Name, bool IsCheck, Func<bool> Take)> _steps = [];

    /// <summary>The name of the next step, or null after the last one.</summary>
    public string? Next => Taken < _steps.Count ? _steps[Taken].Name : null;

    /// <summary>Whether the next step only checks something and changes nothing.</summary>
    public bool IsNextCheck => Taken < _steps.Count && _steps[Taken].IsCheck;

    public int Taken { get; private set; }

    public int Count => _steps.Count;

    /// <summary>Adds a step that does something on the page, as a player would.</summary>
    public PageSteps Do(string name, Action step) => Add(name, false, () =>
    {
        step();
        return true;
    });

    /// <summary>Adds a check that must succeed after the steps before it.</summary>
    public PageSteps Check(string name, Func<bool> holds) => Add(name, true, holds);

    /// <summary>Runs the next step. Returns false if it is a check that fails.</summary>
    public bool Take() => _steps[Taken++].Take();

    private PageSteps Add(string name, bool isCheck, Func<bool> take)
    {
        _steps.Add((name, isCheck, take));
        return this;
    }
}
