using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>The real computer, asked through the program's window.</summary>
public sealed unsafe partial class DesktopDevice(Window window) : Device
{
    // As large as desktops show it on a sharp screen.
    private const int NoticeIcon = 256;

    private bool _keepAwake;

    public override bool CanWrite(string text) => Fonts.CanWrite(text);

    public override bool KeepAwake
    {
        get => _keepAwake;
        set
        {
            _keepAwake = value;
            if (value) SDL_DisableScreenSaver();
            else SDL_EnableScreenSaver();
        }
    }

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set
        {
            if (!SDL_SetClipboardText(value)) Log.Warn($"The text can't be copied: {SDL_GetError()}.");
        }
    }

    public override bool HasWindow => true;

    public override bool IsFullScreen
    {
        get => window.IsFullScreen;
        set => window.IsFullScreen = value;
    }

    /// <summary>The languages that the variables of a Linux desktop name, best first, as the programs around this one read them.</summary>
    public static IReadOnlyList<string> ReadLocales(Func<string, string?> variable)
    {
        string? locale = variable("LC_ALL") is { Length: > 0 } all ? all : variable("LC_MESSAGES") is { Length: > 0 } texts ? texts : variable("LANG");
        // "de_AT.UTF-8" is "de-AT".
        return [.. $"{variable("LANGUAGE")}:{locale}".Split(':').Select(static name => name.Split('.', '@')[0].Replace('_', '-'))
            .Where(static name => name.Split('-')[0].Length is 2 or 3)];
    }

    public override void AskForNotices()
    {
        if (OperatingSystem.IsMacOS()) SDL_RequestNotificationPermission();
    }

    public override void Notify(string title, string text, string? icon)
    {
        var notice = SDL_CreateProperties();
        SDL_SetStringProperty(notice, "SDL.notification.title", title);
        // What was read from a file may lack its text, and without one the desktop's library ends the program.
        SDL_SetStringProperty(notice, "SDL.notification.message", text ?? "");
        using var drawn = icon == null ? null : Icons.Paint(icon, NoticeIcon);
        var own = drawn == null ? null : Window.SurfaceOf(drawn);
        SDL_SetPointerProperty(notice, "SDL.notification.image", (nint)(own == null ? window.Icon : own));
        if (SDL_ShowNotificationWithProperties(notice) == 0) Log.Warn($"The system does not show the notice '{title}': {SDL_GetError()}.");
        SDL_DestroyProperties(notice);
        SDL_DestroySurface(own);
    }

    protected override bool Browse(Uri page)
    {
        if (SDL_OpenURL(page.AbsoluteUri)) return true;
        Log.Warn($"'{page}' could not be opened in a browser: {SDL_GetError()}.");
        return false;
    }

    protected override IReadOnlyList<string> FindLanguages()
    {
        // SDL would ask for LANG first, which may only say how numbers and dates are written.
        if (OperatingSystem.IsLinux()) return ReadLocales(Environment.GetEnvironmentVariable);
        var languages = new List<string>();
        using var known = SDL_GetPreferredLocales();
        for (int i = 0; i < (known?.Count ?? 0); i++)
        {
            var language = Marshal.PtrToStringUTF8((nint)known![i].language); // the loop ends at once without a list
            var country = Marshal.PtrToStringUTF8((nint)known[i].country);
            // A computer that was set up for no language says "C".
            if (language is not { Length: 2 or 3 }) continue;
            languages.Add(string.IsNullOrEmpty(country) ? language : $"{language}-{country}");
        }
        return languages;
    }

    protected override bool FindDark() => SDL_GetSystemTheme() == SDL_SystemTheme.SDL_SYSTEM_THEME_DARK;

    // These are not among the calls that the library's package declares for C#.
    [LibraryImport("SDL3")]
    private static partial byte SDL_RequestNotificationPermission();

    [LibraryImport("SDL3")]
    private static partial uint SDL_ShowNotificationWithProperties(SDL_PropertiesID notice);
}
