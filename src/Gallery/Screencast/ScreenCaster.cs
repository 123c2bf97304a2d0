namespace Twinsight.Gallery.Screencast;

/// <summary>Walks through screens in every language and takes a picture of each. At the end it destroys its own node.</summary>
public sealed class ScreenCaster : Component
{
    private IIteratorProvider? _provider;

    /// <summary>Writes the pictures; without another one into the program's own data.</summary>
    public IIteratorProvider Provider
    {
        get => _provider ??= new IteratorAndroid();
        init => _provider = value;
    }

    /// <param name="list">All steps are taken in each language.</param>
    /// <param name="completion">Called after the last picture, before the run is packed.</param>
    /// <returns>Is over with the run.</returns>
    public Routine ScreencastAllScenes(IReadOnlyList<IterationDescription> list, IReadOnlyList<string> localizations, Action<string> setAppLanguage,
        Action? completion = null, ScreenCasterGroupByMode mode = ScreenCasterGroupByMode.LocaleGroupBy)
    {
        Log.Info("[ScreenCasterIterator]: Start Iteration!");
        return Run(TakeAll(list, localizations, setAppLanguage, completion, mode));
    }

    public void CaptureFrame(string name) => Provider.OnScreenChanged(name);

    /// <summary>Takes one step by itself.</summary>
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
