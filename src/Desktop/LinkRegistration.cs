using System.ComponentModel;
using System.Runtime.Versioning;
using System.Security;
using Microsoft.Win32;

namespace Twinsight.Desktop;

/// <summary>Registers the program for its links with the desktop, which then starts the program when one is clicked.</summary>
/// <remarks>On macOS the app bundle does this. If the player has chosen another program for these links, it stays in place.</remarks>
internal static class LinkRegistration
{
    private const string WindowsKey = @"Software\Classes\twinsight", WindowsCommand = @"shell\open\command";

    public static void Register(string dataFolder) => Try(program =>
    {
        if (OperatingSystem.IsWindows()) RegisterOnWindows(program);
        else if (OperatingSystem.IsLinux()) new DesktopEntry(dataFolder).Write(program);
    });

    /// <summary>Removes the registration.</summary>
    public static void Unregister(string dataFolder) => Try(program =>
    {
        if (OperatingSystem.IsWindows())
        {
            if (IsRegisteredOnWindows(program)) Registry.CurrentUser.DeleteSubKeyTree(WindowsKey);
        }
        else if (OperatingSystem.IsLinux()) new DesktopEntry(dataFolder).Delete();
    });

    private static void Try(Action<string> tell)
    {
        try
        {
            if (Environment.ProcessPath is { } program) tell(program);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SecurityException or Win32Exception)
        {
            Log.Warn($"The program can't be registered for its links; a click on one may do nothing: {e.Message}");
        }
    }

    [SupportedOSPlatform("windows")]
    private static void RegisterOnWindows(string program)
    {
        if (IsRegisteredOnWindows(program)) return;
        using var links = Registry.CurrentUser.CreateSubKey(WindowsKey);
        links.SetValue("", "URL:Twinsight");
        links.SetValue("URL Protocol", "");
        using var command = links.CreateSubKey(WindowsCommand);
        command.SetValue("", CommandOf(program));
    }

    [SupportedOSPlatform("windows")]
    private static bool IsRegisteredOnWindows(string program)
    {
        using var command = Registry.CurrentUser.OpenSubKey($@"{WindowsKey}\{WindowsCommand}");
        return command?.GetValue("") as string == CommandOf(program);
    }

    // Windows replaces percent signs even in the path of the program, so double them.
    internal static string CommandOf(string program) => $"\"{program.Replace("%", "%%")}\" -- \"%1\"";
}
