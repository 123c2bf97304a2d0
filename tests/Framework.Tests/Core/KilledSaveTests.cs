using System.Diagnostics;

namespace Twinsight.Framework.Tests.Core;

public sealed class KilledSaveTests
{
    /// <remarks>The environment variable TWINSIGHT_KILLS sets the number of rounds, for longer manual runs.</remarks>
    [Fact]
    public void Killing_the_program_while_it_saves_never_loses_the_last_record()
    {
        int rounds = int.Parse(Environment.GetEnvironmentVariable("TWINSIGHT_KILLS") ?? "8");
        var folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        int saved = 0;
        for (int round = 0; round < rounds; round++)
        {
            saved = SaveUntilKilled(folder, first: saved + 1);
            using var game = new Headless(dataFolder: folder);
            Assert.True(new StorageService(new RuntimeJsonProvider()).LoadData("record.dat", out NumberedRecord? record),
                $"The record was lost in round {round}.");
            // The process may have saved one more record than it could report before it was killed.
            Assert.InRange(record.Number, saved, saved + 1);
            Assert.InRange(game.App.Preferences.GetInt("number"), saved, saved + 1);
            saved = record.Number;
        }
        Directory.Delete(folder, recursive: true);
    }

    private static int SaveUntilKilled(string folder, int first)
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet", [typeof(SaverProcess).Assembly.Location, SaverProcess.Command, folder, $"{first}"])
        {
            RedirectStandardOutput = true,
        })!; // not null: a command line always starts a new process
        var told = process.StandardOutput.ReadLine();
        Thread.Sleep(Random.Shared.Next(20));
        process.Kill();
        while (process.StandardOutput.ReadLine() is { } line) told = line;
        process.WaitForExit();
        return int.Parse(told ?? throw new InvalidOperationException("The saving process printed nothing."));
    }
}
