namespace Twinsight.Game;

/// <summary>A download with its options and callbacks.</summary>
public sealed class DownloadTask(string url, Uid uid, int timeOut)
{
    public string Url => url;

    public Uid Uid => uid;

    /// <summary>The timeout in seconds.</summary>
    public int TimeOut => timeOut;

    /// <summary>The priority; higher values are downloaded first.</summary>
    public int Priority { get; set; }

    /// <summary>Returns whether to save the downloaded file in the data folder; null to never save it.</summary>
    public Func<Uid, HttpAnswer, bool>? NeedToSave { get; set; }

    public Action<Uid>? OnStartDownload { get; set; }

    public Action<Uid, float>? OnProgress { get; set; }

    public Action<Uid, HttpAnswer>? OnDownload { get; set; }

    public Action<Uid, Exception>? OnError { get; set; }
}
