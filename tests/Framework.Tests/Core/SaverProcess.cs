namespace Twinsight.Framework.Tests.Core;

/// <summary>The program that <see cref="KilledSaveTests"/> starts and kills: it saves one record after another.</summary>
internal static class SaverProcess
{
    private static void Main(string[] arguments)
    {
        using var app = new App(new AppOptions { DataFolder = arguments[0] });
        var storage = new StorageService(new RuntimeJsonProvider());
        for (int number = int.Parse(arguments[1]); ; number++)
        {
            storage.SaveData("record.dat", new NumberedRecord(number, new string('x', 100_000)));
            Console.WriteLine(number);
        }
    }
}
