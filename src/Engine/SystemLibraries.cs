using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Finds out beforehand whether this computer has the libraries that a program doesn't bring along, and names the package that is missing.</summary>
public static class SystemLibraries
{
    // As .NET looks for it; a player may name another version.
    private static readonly string[] Ssl = ["libssl.so.3", "libssl.so.1.1", "libssl.so.1.0.2", "libssl.so.1.0.0", "libssl.so.10"];

    private const string SslVersion = "CLR_OPENSSL_VERSION_OVERRIDE";

    /// <summary>Makes ready what draws, after a look at whether all is there.</summary>
    /// <exception cref="PlatformNotSupportedException">Something is missing; the message says what to install.</exception>
    public static void Check()
    {
        // .NET ends the program at its first checksum without these.
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(SslVersion) == null && !Ssl.Any(Has))
            throw Lacking("OpenSSL", "nothing can be saved", "libssl3 (Debian, Ubuntu) or openssl (Fedora, Arch)");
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
            throw missing switch
            {
                null => new PlatformNotSupportedException($"The drawing library can't be loaded: {message.ReplaceLineEndings(" ")}"),
                "libfontconfig.so.1" => Lacking("fontconfig", "nothing can be drawn", "libfontconfig1 (Debian, Ubuntu) or fontconfig (Fedora, Arch)"),
                _ => Lacking(missing, "nothing can be drawn", "that has it"),
            };
        }
    }

    /// <summary>Why no window could be opened.</summary>
    /// <param name="reason">What the window library says; it takes a screen that it can't talk to for none.</param>
    internal static PlatformNotSupportedException NoWindow(string? reason)
    {
        bool hasScreen = OperatingSystem.IsLinux() && !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));
        foreach (var (library, package) in new[] { ("libX11.so.6", "libx11-6 (Debian, Ubuntu) or libX11"), ("libXext.so.6", "libxext6 (Debian, Ubuntu) or libXext") })
            if (hasScreen && !Has(library)) return Lacking(library, "no window can be opened", $"{package} (Fedora, Arch)");
        return new PlatformNotSupportedException($"There is no screen to open a window on ({reason}). A virtual one will do, such as xvfb-run makes.");
    }

    private static PlatformNotSupportedException Lacking(string library, string consequence, string package) =>
        new($"This Linux lacks {library}, without which {consequence}. Install the package {package}.");

    internal static bool Has(string library) => NativeLibrary.TryLoad(library, out _);
}
