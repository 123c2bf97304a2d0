namespace Twinsight.Framework.Tests.Core;

/// <summary>The program that <see cref="KilledSaveTests"/> starts and kills: it saves one record after another.</summary>
internal static class SaverProcess
{
    public const string Command = "save";

    private static async Task<int> Main(string[] arguments)
    {
        if (arguments is [Command, var folder, var first]) Save(folder, int.Parse(first));
        return await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(arguments);
    }

    private static void Save(string folder, int first)
    {
        using var app = new App(new AppOptions { DataFolder = folder });
        var storage = new StorageService(new RuntimeJsonProvider());
        var text = new string('x', 100_000);
        for (int number = first; ; number++)
        {
            storage.SaveData("record.dat", new NumberedRecord(number, text));
            app.Preferences.SetInt("number", number);
            // A program in the background may be killed at any time, so losing focus must first save everything to disk.
            app.SetFocus(false);
            Console.WriteLine(number);
            app.SetFocus(true);
        }
    }
}
