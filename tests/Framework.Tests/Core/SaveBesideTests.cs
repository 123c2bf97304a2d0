namespace Twinsight.Framework.Tests.Core;

public sealed class SaveBesideTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("twinsight-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void Of_many_states_the_last_one_stays()
    {
        using var app = new App(new AppOptions { DataFolder = _folder.FullName });
        var storage = new StorageService(new RuntimeJsonProvider());
        for (int number = 1; number <= 100; number++)
        {
            var record = new NumberedRecord(number, new string('x', 1000));
            storage.SaveData("record.dat", record);
            if (number % 10 == 7) storage.DeleteData("record.dat");
            if (number % 10 != 0) continue;
            Assert.True(storage.LoadData("record.dat", out NumberedRecord? saved));
            Assert.Equal(number, saved.Number);
        }
        storage.SaveData("record.dat", new NumberedRecord(101, ""));
        // What was still to be written then must not come back.
        storage.DeleteData("record.dat");
        Assert.False(storage.LoadData("record.dat", out NumberedRecord? _));
    }
}
