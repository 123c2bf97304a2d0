namespace Twinsight.Engine;

/// <summary>The computer that the program runs on: its settings and abilities.</summary>
/// <remarks>
/// This base class simulates a plain English computer, for runs without a window. A window uses <see cref="DesktopDevice"/>; tests override the
/// members they need.
/// </remarks>
public class Device
{
    /// <summary>The arguments on the program's command line.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>The link that the program was opened with, until it has been handled; else empty.</summary>
    public string Link { get; private set; } = "";

    /// <summary>Raised when the program is opened with a link. With a listener, <see cref="Link"/> stays empty.</summary>
    public event Action<string>? LinkOpened;

    /// <summary>The language to use instead of those set on the computer; null for those.</summary>
    public string? LanguageOverride { get; set; }

    /// <summary>Whether to use dark colours, regardless of the computer's and the player's settings; null to follow these.</summary>
    public bool? DarkOverride { get; set; }

    /// <summary>The player's languages, best first, such as "de" or "pt-BR"; never empty.</summary>
    public IReadOnlyList<string> Languages => LanguageOverride != null ? [LanguageOverride] : FindLanguages() is { Count: > 0 } found ? found : ["en"];

    /// <summary>Whether the player prefers dark windows.</summary>
    public bool IsDark => DarkOverride ?? IsSystemDark();

    /// <summary>Whether the installed fonts have all letters of a text. Always true without a window, where fonts don't matter.</summary>
    public virtual bool CanWrite(string text) => true;

    /// <summary>The computer's memory in bytes.</summary>
    public virtual long Memory => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;

    /// <summary>The free disk space in bytes where the program keeps its files.</summary>
    public virtual long FreeDisk => new DriveInfo(App.Current.Files.Folder).AvailableFreeSpace;

    /// <summary>Whether a device is present that can vibrate.</summary>
    public virtual bool CanVibrate => false;

    /// <summary>Whether the display is kept from turning off while the player doesn't press anything.</summary>
    public virtual bool KeepAwake { get; set; }

    /// <summary>The text on the clipboard; empty when there is none.</summary>
    public virtual string Clipboard { get; set; } = "";

    /// <summary>Whether the program has a window, which can also fill the screen.</summary>
    public virtual bool HasWindow => false;

    /// <summary>Whether the program fills the screen, without a window frame.</summary>
    public virtual bool IsFullScreen { get; set; }

    /// <summary>Returns from full screen to a window; does nothing in a window.</summary>
    public void LeaveFullScreen() => IsFullScreen = false;

    /// <summary>Opens a page in the player's browser. Only web addresses are allowed, because others could start programs.</summary>
    public bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warn($"'{address}' isn't a web address, so it is not opened.");
            return false;
        }
        return OpenInBrowser(page);
    }

    /// <summary>Whether a text from outside the program has the form of a link. The program has to check what it points to.</summary>
    public static bool IsLink(string text) => text.Length < 2000 && text.Contains("://", StringComparison.Ordinal);

    /// <summary>Handles a link that the program was opened with. Call it on the main thread.</summary>
    public void OpenLink(string link)
    {
        if (link.Length == 0) return;
        if (LinkOpened is { } listeners) listeners(link);
        else Link = link;
    }

    /// <summary>Clears <see cref="Link"/>. Call it when the link has been handled, so that it isn't handled again.</summary>
    public void ClearLink() => Link = "";

    /// <summary>Asks the player to allow notifications, on systems that require this.</summary>
    public virtual void RequestNotificationPermission() { }

    /// <summary>Shows a desktop notification, for when the player isn't looking at the window.</summary>
    /// <param name="icon">The name of the icon beside the text; null for the program's own icon.</param>
    public virtual void Notify(string title, string text, string? icon) { }

    protected virtual IReadOnlyList<string> FindLanguages() => [];

    protected virtual bool IsSystemDark() => false;

    protected virtual bool OpenInBrowser(Uri page) => true;
}
