using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>The real computer, accessed through the program's window.</summary>
public sealed unsafe partial class DesktopDevice(Window window) : Device
{
    // In pixels. Desktops show the icon at most at this size, even on high-resolution screens.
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

    /// <summary>Returns the languages from the environment variables of a Linux desktop, best first, as other programs read them.</summary>
    public static IReadOnlyList<string> ReadLocales(Func<string, string?> variable)
    {
        string? locale = variable("LC_ALL") is { Length: > 0 } all ? all : variable("LC_MESSAGES") is { Length: > 0 } texts ? texts : variable("LANG");
        // Converts "de_AT.UTF-8" to "de-AT".
        return [.. $"{variable("LANGUAGE")}:{locale}".Split(':').Select(static name => name.Split('.', '@')[0].Replace('_', '-'))
            .Where(static name => name.Split('-')[0].Length is 2 or 3)];
    }

    public override void RequestNotificationPermission()
    {
        if (OperatingSystem.IsMacOS()) SDL_RequestNotificationPermission();
    }

    public override void Notify(string title, string text, string? icon)
    {
        var notice = SDL_CreateProperties();
        SDL_SetStringProperty(notice, "SDL.notification.title", title);
        // A text from a damaged file may be null, which would crash the desktop's notification library.
        SDL_SetStringProperty(notice, "SDL.notification.message", text ?? "");
        using var drawn = icon == null ? null : Icons.Paint(icon, NoticeIcon);
        var own = drawn == null ? null : Window.SurfaceOf(drawn);
        SDL_SetPointerProperty(notice, "SDL.notification.image", (nint)(own == null ? window.Icon : own));
        if (SDL_ShowNotificationWithProperties(notice) == 0) Log.Warn($"The system can't show the notification '{title}': {SDL_GetError()}.");
        SDL_DestroyProperties(notice);
        SDL_DestroySurface(own);
    }

    protected override bool OpenInBrowser(Uri page)
    {
        if (SDL_OpenURL(page.AbsoluteUri)) return true;
        Log.Warn($"'{page}' could not be opened in a browser: {SDL_GetError()}.");
        return false;
    }

    protected override IReadOnlyList<string> FindLanguages()
    {
        // SDL reads LANG first, but that may only set the format of numbers and dates.
        if (OperatingSystem.IsLinux()) return ReadLocales(Environment.GetEnvironmentVariable);
        var languages = new List<string>();
        using var known = SDL_GetPreferredLocales();
        for (int i = 0; i < (known?.Count ?? 0); i++)
        {
            var language = Marshal.PtrToStringUTF8((nint)known![i].language); // the loop doesn't run without a list
            var country = Marshal.PtrToStringUTF8((nint)known[i].country);
            // A computer without a language setting reports "C".
            if (language is not { Length: 2 or 3 }) continue;
            languages.Add(string.IsNullOrEmpty(country) ? language : $"{language}-{country}");
        }
        return languages;
    }

    protected override bool IsSystemDark() => SDL_GetSystemTheme() == SDL_SystemTheme.SDL_SYSTEM_THEME_DARK;

    // These SDL functions aren't included in the C# bindings.
    [LibraryImport("SDL3")]
    private static partial byte SDL_RequestNotificationPermission();

    [LibraryImport("SDL3")]
    private static partial uint SDL_ShowNotificationWithProperties(SDL_PropertiesID notice);
}
