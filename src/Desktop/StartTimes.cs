using System.Diagnostics;
using System.Globalization;

namespace Twinsight.Desktop;

/// <summary>Prints how long after the command the first picture and each window came, for makers who ask for the frames' times.</summary>
internal static class StartTimes
{
    /// <returns>Is to be called after the first picture.</returns>
    public static Action Tell(App app)
    {
        var began = Process.GetCurrentProcess().StartTime.ToUniversalTime();
        Print("ready to draw");
        WindowsManager.OpenWindowStatic += (window, _) => Print(window.ScreenId ?? "");
        return () => Print("first picture");

        void Print(string what) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(app.Clock.UtcNow - began).TotalSeconds:0.00} s {what}"));
    }
}
