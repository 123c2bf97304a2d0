namespace Twinsight.Game;

/// <summary>Keeps downloaded files in the data folder.</summary>
public sealed class FileSaverManager(UidResolver pathResolver)
{
    public bool Exists(Uid uid) => throw new NotImplementedException();

    /// <summary>Writes or replaces the file; false, with the reason in the log, when the disk refuses.</summary>
    public bool Save(Uid uid, byte[] bytes) => throw new NotImplementedException();

    /// <summary>Deletes the file, and its folder when that is empty then.</summary>
    public void Delete(Uid uid) => throw new NotImplementedException();

    /// <summary>Deletes the folder and all that is in it.</summary>
    public void DeleteDirectory(Uid uid) => throw new NotImplementedException();
}
