namespace Twinsight.Game;

/// <summary>Knows where every file of the game's content lies: on the server, in the data folder and among what came with the program.</summary>
public sealed class UidResolver(IDataService dataService, IQuorAbController? abController, AppVersionHelper? appVersionHelper)
{
    /// <summary>The content server's address, without a "/" at its end. Whoever starts the program sets it.</summary>
    public static string ContentLink { get; set; } = "";

    /// <summary>The path or address of a file.</summary>
    /// <exception cref="UnsafePathException">The name would lead out of its folder on this computer.</exception>
    public string GetPath(Uid uid, DownloadSource source) => throw new NotImplementedException();
}

/// <summary>A name that came from outside would lead to a file that is none of the game's content.</summary>
public sealed class UnsafePathException(string message) : IOException(message);
