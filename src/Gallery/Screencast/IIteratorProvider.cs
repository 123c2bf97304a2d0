namespace Twinsight.Gallery.Screencast;

/// <summary>Hears how a <see cref="ScreenCaster"/> gets on, and keeps what the screen shows.</summary>
public abstract class IIteratorProvider
{
    public ScreenCasterGroupByMode Mode { get; set; }

    /// <summary>A run begins.</summary>
    public virtual void PrepareFullScreenSet() { }

    public virtual void OnStartLocale(string locale) { }

    /// <summary>A screen is there for its picture.</summary>
    public virtual void OnScreenChanged(string screenName) { }

    public virtual void OnFinished() { }
}

/// <summary>How the pictures of a run are sorted.</summary>
public enum ScreenCasterGroupByMode
{
    /// <summary>A folder for each language, with numbered pictures.</summary>
    LocaleGroupBy = 0,
    /// <summary>A folder for each screen, with a picture for each language.</summary>
    ScreenGroupBy = 1,
}
