/*
 * Checks that saves and deletions made in quick succession take effect in the order of the calls,
 * even while earlier writes are still queued.
 */
namespace Twinsight.Framework.Tests.Core;

public sealed class SaveBesideTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("twinsight-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void After_many_saves_the_last_one_counts()
    {
        using var app = new App(new AppOptions { DataFolder = _folder.FullName });
        var storage = new StorageService(new RuntimeJsonProvider());
        for (int number = 1; number <= 100; number++)
        {
            var record = new NumberedRecord(number, new string('x', 1000));
            storage.SaveData("record.dat", record);
            // Deletes after 7, 17, 27 and so on; the saves 8, 9 and 10 follow, so the load at 10
            // also shows that a deletion doesn't swallow later saves.
            if (number % 10 == 7) storage.DeleteData("record.dat");
            if (number % 10 != 0) continue;
            Assert.True(storage.LoadData("record.dat", out NumberedRecord? saved));
            Assert.Equal(number, saved.Number);
        }
        storage.SaveData("record.dat", new NumberedRecord(101, ""));
        // The last save is still queued, and must not bring the deleted record back.
        storage.DeleteData("record.dat");
        Assert.False(storage.LoadData("record.dat", out NumberedRecord? _));
    }
}
