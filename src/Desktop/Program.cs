using Twinsight.Desktop;

Options options;
GalleryPage? page = null;
try
{
    options = Options.Parse(args);
    if ((options.Shot ?? options.FirstPage) is { } name) page = GalleryPages.Find(name) ?? throw new OptionException($"The gallery has no page '{name}'; --pages lists them.");
}
catch (OptionException e)
{
    Console.Error.WriteLine($"{e.Message} --help lists what there is.");
    return 2;
}

if (options.ShowsHelp) Console.WriteLine(Options.Help);
else if (options.ListsPages) Console.WriteLine(string.Join(Environment.NewLine, GalleryPages.All.Select(p => p.Name)));
else
{
    try
    {
        if (options.Screenshots is { } folder) return Screenshots.Take(folder, options) ? 0 : 1;
        if (options.Shot != null && page != null) Shot.Draw(page, options);
        else Start.OpenWindow(options, page, args);
    }
    catch (Exception e) when (e is PlatformNotSupportedException or IOException or UnauthorizedAccessException)
    {
        Console.Error.WriteLine($"Twinsight ends: {e.Message}");
#if !DEBUG
        // A player starts the program with a click, and has no terminal to read that in.
        if (options is { Shot: null, Screenshots: null } && Console.IsErrorRedirected) Window.Tell("Twinsight", e.Message);
#endif
        return 1;
    }
}
return 0;
