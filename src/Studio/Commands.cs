/*
 * Matches the arguments against patterns that fix the command word and sometimes the number of
 * arguments, then hands over to the class that does the work. A null from such a class means that
 * it didn't accept the arguments, and Run then lets PrintUsage answer with exit code 2. PrintUsage
 * searches the same text that is printed as the list of commands, so its layout matters to both.
 */
namespace Twinsight.Studio;

/// <summary>The studio's command line: runs the given command, or prints the list of commands.</summary>
public static class Commands
{
    /// <summary>
    /// A command's usage must start at the beginning of a line with its name and a space, or
    /// PrintUsage can't find it.
    /// </summary>
    private const string Help = $"""
        The studio creates and checks the pictures, levels, sounds and texts of Twinsight.

        Pictures
        {ArtCommand.Help}

        Pictures in pieces
        {PiecesCommand.Help}

        Animals' errands
        {ErrandsCommand.Help}

        The landscape behind all pages
        {GroundCommand.Help}

        Levels for players
        {CatalogueCommand.Help}

        Levels and previews of a content server
        {ContentCommand.Help}

        Sound
        {SoundCommand.Help}

        Texts and packages
        texts                                  report texts that are missing or differ between the languages
        package {PackageCommand.Usage}
                                               pack a folder of data into one content package

        Files for the published program
        {ProgramIcon.Help}
        {Licences.Help}

        A level has the name of its folder in art/levels. If it shows a later hour, a hyphen and the hour follow, as in forest-night.
        "catalogue" stands for all levels of the game in their order, and "sample" for ten of them, which change whenever the art changes.
        "check events" checks only the live events.
        Pictures are written to .cache/art.
        """;

    /// <summary>Returns the program's exit code: 0 for success, 1 if a command fails or finds faults, 2 for an unknown command.</summary>
    public static int Run(string[] args)
    {
        switch (args)
        {
            case [] or ["--help" or "-h" or "help"]:
                Console.WriteLine(Help);
                return 0;
            case ["package", .. var rest]: return PackageCommand.Run(rest);
            case ["pieces", .. var rest]: return PiecesCommand.Run(rest) ?? PrintUsage(args[0]);
            case ["errands", .. var names]: return ErrandsCommand.Run(names);
            case ["ground"]: return GroundCommand.Run();
            case ["sound", .. var rest]: return SoundCommand.Run(rest) ?? PrintUsage(args[0]);
            case ["texts"]: return TextsCommand.Run();
            // Needs exactly one folder; any other number of arguments ends up in the default case.
            case ["icon", var folder]: return ProgramIcon.Write(folder);
            case ["licences", var file, var packages, .. var names]: return Licences.Write(file, packages, names);
            // These classes get the whole array, because they match the command word themselves.
            // The first result that isn't null counts, even 0. args[0] exists, since the first
            // case takes an empty array.
            default: return ArtCommand.Run(args) ?? CatalogueCommand.Run(args) ?? ContentCommand.Run(args) ?? PrintUsage(args[0]);
        }
    }

    private static int PrintUsage(string name)
    {
        // The added space keeps "check" from matching "check-levels". Indented continuation lines
        // are left out.
        string[] uses = [.. Help.Split('\n').Where(line => line.StartsWith(name + " ", StringComparison.Ordinal))];
        Console.Error.WriteLine(uses.Length == 0
            ? $"There is no command '{name}'; --help lists all commands."
            : $"Usage of '{name}':{Environment.NewLine}{string.Join(Environment.NewLine, uses)}");
        return 2;
    }
}
