namespace Twinsight.Framework.Tests.Core;

/// <summary>The program that <see cref="KilledSaveTests"/> starts and kills: it saves one record after another.</summary>
internal static class SaverProcess
{
    private static void Main(string[] arguments)
    {
        using var app = new App(new AppOptions { DataFolder = arguments[0] });
        var storage = new StorageService(new RuntimeJsonProvider());
        var text = new string('x', 100_000);
        for (int number = int.Parse(arguments[1]); ; number++)
        {
            storage.SaveData("record.dat", new NumberedRecord(number, text));
            app.Preferences.SetInt("number", number);
            // Who goes to the background may be killed there, so everything is on the disk by then.
            app.SetFocus(false);
            Console.WriteLine(number);
            app.SetFocus(true);
        }
    }
}
