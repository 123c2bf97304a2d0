using Twinsight.Desktop;

bool isAutomated = true;
try
{
    var options = Options.Parse(args);
    isAutomated = options.IsAutomated;
    if (options.ShowsHelp) Console.WriteLine(Options.Help);
    else if (!options.IsGalleryRequested) Start.OpenWindow(options, args);
#if GALLERY
    else return GalleryStart.Run(options, args);
#else
    else throw new OptionException("This build doesn't contain the gallery.");
#endif
    return 0;
}
catch (OptionException e)
{
    Console.Error.WriteLine($"{e.Message} --help lists all options.");
    return 2;
}
catch (Exception e) when (e is PlatformNotSupportedException or IOException or UnauthorizedAccessException)
{
    Log.Error($"Twinsight ends: {e.Message}");
    // A program started with a click has no terminal, so show the error in a window.
    if (!isAutomated && Console.IsErrorRedirected) Window.ShowError("Twinsight", e.Message);
    return 1;
}
