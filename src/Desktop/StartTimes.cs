using System.Diagnostics;
using System.Globalization;

namespace Twinsight.Desktop;

/// <summary>Prints how long after the command the first picture and each window came, for makers who ask for the frames' times.</summary>
internal static class StartTimes
{
    public static void Tell(App app)
    {
        var began = Process.GetCurrentProcess().StartTime.ToUniversalTime();
        Print("ready to draw");
        app.Routines.Run(TellFirstPicture());
        WindowsManager.OpenWindowStatic += (window, _) => Print(window.ScreenId ?? "");

        void Print(string what) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(app.Clock.UtcNow - began).TotalSeconds:0.00} s {what}"));

        IEnumerator<Wait> TellFirstPicture()
        {
            yield return Wait.Frames(2);
            Print("first picture");
        }
    }
}
