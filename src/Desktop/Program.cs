using Twinsight.Desktop;
using Twinsight.Desktop.Gallery;

Options options;
try
{
    options = Options.Parse(args);
    if (options.Shot is { } page) GalleryPages.Find(page);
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
        if (options.Shot != null) Shot.Draw(options);
        else Start.OpenWindow(options, args);
    }
    catch (Exception e) when (e is PlatformNotSupportedException or IOException or UnauthorizedAccessException)
    {
        Console.Error.WriteLine($"Twinsight ends: {e.Message}");
        return 1;
    }
}
return 0;
