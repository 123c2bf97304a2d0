namespace Twinsight.Gallery.Screencast;

/// <summary>Receives the progress of a <see cref="ScreenCaster"/> and saves the screenshots.</summary>
public abstract class IIteratorProvider
{
    public ScreenCasterGroupByMode Mode { get; set; }

    /// <summary>Called when a run begins.</summary>
    public virtual void PrepareFullScreenSet() { }

    public virtual void OnStartLocale(string locale) { }

    /// <summary>Called when a screen is ready for its screenshot.</summary>
    public virtual void OnScreenChanged(string screenName) { }

    public virtual void OnFinished() { }
}

/// <summary>How the screenshots of a run are sorted into folders.</summary>
public enum ScreenCasterGroupByMode
{
    /// <summary>A folder for each language, with numbered screenshots.</summary>
    LocaleGroupBy = 0,
    /// <summary>A folder for each screen, with a screenshot for each language.</summary>
    ScreenGroupBy = 1,
}
