namespace Twinsight.Engine;

/// <summary>Makes ready what draws, and finds out before anything is drawn whether this computer can.</summary>
public static class DrawingLibrary
{
    /// <exception cref="PlatformNotSupportedException">Something is missing; the message says what to install.</exception>
    public static void Check()
    {
        try
        {
            _ = SkiaSharpVersion.Native;
            // Without this it paints with the means of the oldest processors.
            SKGraphics.Init();
        }
        catch (TypeInitializationException e) when (e.InnerException is DllNotFoundException { Message: var message })
        {
            // Among all the places that were searched, the system names the library that it lacks in one line.
            const string lacking = ": cannot open shared object file";
            var missing = message.Split('\n').FirstOrDefault(line => line.Contains(lacking) && !line.Contains("SkiaSharp"))?.Split(lacking)[0];
            throw new PlatformNotSupportedException(missing switch
            {
                null => $"The drawing library can't be loaded: {message.ReplaceLineEndings(" ")}",
                "libfontconfig.so.1" => "This Linux lacks fontconfig, without which nothing can be drawn. Install the package libfontconfig1 (Debian, Ubuntu) or fontconfig (Fedora, Arch).",
                _ => $"This Linux lacks {missing}, without which nothing can be drawn. Install the package that has it.",
            });
        }
    }
}
