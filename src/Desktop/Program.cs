using Twinsight.Desktop;

bool isForPlayers = true;
try
{
    var options = Options.Parse(args);
    isForPlayers = !options.AsksGallery;
    if (options.ShowsHelp) Console.WriteLine(Options.Help);
    else if (isForPlayers) Start.OpenWindow(options, args);
#if GALLERY
    else return GalleryStart.Run(options, args);
#else
    else throw new OptionException("The gallery comes with the program's sources only.");
#endif
    return 0;
}
catch (OptionException e)
{
    Console.Error.WriteLine($"{e.Message} --help lists what there is.");
    return 2;
}
catch (Exception e) when (e is PlatformNotSupportedException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"Twinsight ends: {e.Message}");
#if !DEBUG
    // A player starts the program with a click, and has no terminal to read that in.
    if (isForPlayers && Console.IsErrorRedirected) Window.Tell("Twinsight", e.Message);
#endif
    return 1;
}
