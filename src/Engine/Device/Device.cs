namespace Twinsight.Engine;

/// <summary>The computer that the program runs on: what it knows, and what it does when asked.</summary>
/// <remarks>
/// This one imagines a plain English computer, which is what runs without a window get; a window brings the real one
/// (<see cref="DesktopDevice"/>), and a test overrides what it is about.
/// </remarks>
public class Device
{
    /// <summary>What the program was started with.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>A link that the program was opened with and that nobody has taken yet; else empty.</summary>
    public string Link { get; private set; } = "";

    /// <summary>Raised with a link that the program is opened with. Once somebody listens, nothing is kept in <see cref="Link"/>.</summary>
    public event Action<string>? LinkOpened;

    /// <summary>Takes the place of the languages that the player chose for the computer.</summary>
    public string? OnlyLanguage { get; set; }

    /// <summary>Takes the place of the computer's own choice between light and dark.</summary>
    public bool? OnlyDark { get; init; }

    /// <summary>The player's languages, best first, such as "de" or "pt-BR"; never empty.</summary>
    public IReadOnlyList<string> Languages => OnlyLanguage != null ? [OnlyLanguage] : FindLanguages() is { Count: > 0 } found ? found : ["en"];

    /// <summary>Whether the player likes windows to be dark.</summary>
    public bool IsDark => OnlyDark ?? FindDark();

    /// <summary>Whether it has letters for all of a text. Without a window nobody reads any, and which fonts there are makes no difference.</summary>
    public virtual bool CanWrite(string text) => true;

    /// <summary>The computer's memory in bytes.</summary>
    public virtual long Memory => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;

    /// <summary>Bytes that can still be written where the program keeps its files.</summary>
    public virtual long FreeDisk => new DriveInfo(App.Current.Files.Folder).AvailableFreeSpace;

    /// <summary>Whether something in it can answer the player's hand.</summary>
    public virtual bool CanVibrate => false;

    /// <summary>Keeps the display from going dark while the player only looks.</summary>
    public virtual bool KeepAwake { get; set; }

    /// <summary>The text that was last copied, here or in another program; empty when there is none.</summary>
    public virtual string Clipboard { get; set; } = "";

    /// <summary>Whether the program has a window, which can also fill the screen.</summary>
    public virtual bool HasWindow => false;

    /// <summary>Whether the program fills the screen, without a window around it.</summary>
    public virtual bool IsFullScreen { get; set; }

    /// <summary>Gives a program that fills the screen its window back; else nothing happens.</summary>
    public void LeaveFullScreen() => IsFullScreen = false;

    /// <summary>Opens a page in the player's browser. Other things than web pages are refused: they could start programs.</summary>
    public bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warn($"'{address}' is no web address; it is not opened.");
            return false;
        }
        return Browse(page);
    }

    /// <summary>Whether a text from outside can be a link into a program; what it leads to is for the program to say.</summary>
    public static bool IsLink(string text) => text.Length < 2000 && text.Contains("://", StringComparison.Ordinal);

    /// <summary>Passes on a link that the program was opened with; to be called on the main thread.</summary>
    public void OpenLink(string link)
    {
        if (link.Length == 0) return;
        if (LinkOpened is { } listeners) listeners(link);
        else Link = link;
    }

    /// <summary>To be called by whoever took the <see cref="Link"/>, so that nobody follows it again.</summary>
    public void ForgetLink() => Link = "";

    /// <summary>Lets the player decide whether there may be notices, where the system wants to know that beforehand.</summary>
    public virtual void AskForNotices() { }

    /// <summary>Shows a notice outside the window, to a player who is busy elsewhere.</summary>
    /// <param name="icon">The name of the icon beside it; null for the program's own.</param>
    public virtual void Notify(string title, string text, string? icon) { }

    protected virtual IReadOnlyList<string> FindLanguages() => [];

    protected virtual bool FindDark() => false;

    protected virtual bool Browse(Uri page) => true;
}
