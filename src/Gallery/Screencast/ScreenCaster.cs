namespace Twinsight.Gallery.Screencast;

/// <summary>Takes a screenshot of each screen in every language, and destroys its own node at the end.</summary>
public sealed class ScreenCaster : Component
{
    private IIteratorProvider? _provider;

    /// <summary>Saves the screenshots; the default provider saves them to the program's data folder.</summary>
    public IIteratorProvider Provider
    {
        get => _provider ??= new IteratorAndroid();
        init => _provider = value;
    }

    /// <param name="list">The steps, which are repeated in each language.</param>
    /// <param name="completion">Called after the last screenshot, before the run is zipped.</param>
    /// <returns>A routine that ends with the run.</returns>
    public Routine ScreencastAllScenes(IReadOnlyList<IterationDescription> list, IReadOnlyList<string> localizations, Action<string> setAppLanguage,
        Action? completion = null, ScreenCasterGroupByMode mode = ScreenCasterGroupByMode.LocaleGroupBy)
    {
        Log.Info("[ScreenCasterIterator]: Start Iteration!");
        return Run(TakeAll(list, localizations, setAppLanguage, completion, mode));
    }

    public void CaptureFrame(string name) => Provider.OnScreenChanged(name);

    /// <summary>Runs a single step.</summary>
    public Routine DoInstruction(IterationDescription step) => Run(Take(step));

    private IEnumerator<Wait> TakeAll(IReadOnlyList<IterationDescription> list, IReadOnlyList<string> localizations, Action<string> setAppLanguage,
        Action? completion, ScreenCasterGroupByMode mode)
    {
        Provider.Mode = mode;
        Provider.PrepareFullScreenSet();
        foreach (string code in localizations)
        {
            setAppLanguage(code);
            Provider.OnStartLocale(code);
            foreach (var step in list) yield return Wait.For(DoInstruction(step));
        }
        completion?.Invoke();
        Provider.OnFinished();
        Node.Destroy();
    }

    private IEnumerator<Wait> Take(IterationDescription step)
    {
        if (step.OnStart != null) yield return step.OnStart();
        string mask = step.Name.Contains("{0}", StringComparison.Ordinal) ? step.Name : step.Name + "{0}";
        foreach (object element in step.List ?? [])
        {
            if (step.SkipCondition?.Invoke(element) == true) continue;
            if (step.ActivateObject != null) yield return step.ActivateObject(element);
            CaptureFrame(mask.Replace("{0}", step.GetScreenName?.Invoke(element) ?? QuorUi.TopControllerScreenId, StringComparison.Ordinal));
            yield return Wait.EndOfFrame;
            if (step.DisableObject != null) yield return step.DisableObject(element);
        }
        if (step.OnFinish != null) yield return step.OnFinish();
    }
}
