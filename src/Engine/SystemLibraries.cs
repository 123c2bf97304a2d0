using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Checks at the start whether this computer has the system libraries that the program needs, and names the missing package.</summary>
public static class SystemLibraries
{
    // The names that .NET itself looks for, unless the player sets another version in the environment.
    private static readonly string[] Ssl = ["libssl.so.3", "libssl.so.1.1", "libssl.so.1.0.2", "libssl.so.1.0.0", "libssl.so.10"];

    private const string SslVersion = "CLR_OPENSSL_VERSION_OVERRIDE";

    /// <summary>Checks the libraries and initializes the drawing library.</summary>
    /// <exception cref="PlatformNotSupportedException">A library is missing. The message says what to install.</exception>
    public static void Check()
    {
        // Without OpenSSL, .NET ends the process when the first checksum is computed.
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(SslVersion) == null && !Ssl.Any(Has))
            throw CreateMissingLibraryException("OpenSSL", "nothing can be saved", "libssl3 (Debian, Ubuntu) or openssl (Fedora, Arch)");
        try
        {
            _ = SkiaSharpVersion.Native;
            // Without this call Skia doesn't use the faster instructions of newer processors.
            SKGraphics.Init();
        }
        catch (TypeInitializationException e) when (e.InnerException is DllNotFoundException { Message: var message })
        {
            // The error message lists every folder that was searched; only one of its lines names the missing library.
            const string lacking = ": cannot open shared object file";
            var missing = message.Split('\n').FirstOrDefault(line => line.Contains(lacking) && !line.Contains("SkiaSharp"))?.Split(lacking)[0];
            throw missing switch
            {
                null => new PlatformNotSupportedException($"The drawing library can't be loaded: {message.ReplaceLineEndings(" ")}"),
                "libfontconfig.so.1" => CreateMissingLibraryException("fontconfig", "nothing can be drawn", "libfontconfig1 (Debian, Ubuntu) or fontconfig (Fedora, Arch)"),
                _ => CreateMissingLibraryException(missing, "nothing can be drawn", "that has it"),
            };
        }
    }

    /// <summary>Returns an exception that says why no window could be opened.</summary>
    /// <param name="reason">The message of the window library. It also reports a missing X11 library as a missing screen.</param>
    internal static PlatformNotSupportedException CreateNoWindowException(string? reason)
    {
        bool hasScreen = OperatingSystem.IsLinux() && !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));
        foreach (var (library, package) in new[] { ("libX11.so.6", "libx11-6 (Debian, Ubuntu) or libX11"), ("libXext.so.6", "libxext6 (Debian, Ubuntu) or libXext") })
            if (hasScreen && !Has(library)) return CreateMissingLibraryException(library, "no window can be opened", $"{package} (Fedora, Arch)");
        return new PlatformNotSupportedException($"There is no screen to open a window on ({reason}). A virtual one will do, such as xvfb-run makes.");
    }

    private static PlatformNotSupportedException CreateMissingLibraryException(string library, string consequence, string package) =>
        new($"This Linux lacks {library}, without which {consequence}. Install the package {package}.");

    internal static bool Has(string library) => NativeLibrary.TryLoad(library, out _);
}
