using System.Diagnostics;
using System.Globalization;

namespace Twinsight.Desktop;

/// <summary>Prints how long the start took until the first picture and until each window. Used with the option --frames.</summary>
internal static class StartTimes
{
    /// <returns>The function to call after the first picture.</returns>
    public static Action StartPrinting(App app)
    {
        var began = Process.GetCurrentProcess().StartTime.ToUniversalTime();
        Print("ready to draw");
        WindowsManager.OpenWindowStatic += (window, _) => Print(window.ScreenId ?? "");
        return () => Print("first picture");

        void Print(string what) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(app.Clock.UtcNow - began).TotalSeconds:0.00} s {what}"));
    }
}
