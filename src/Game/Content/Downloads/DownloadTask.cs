namespace Twinsight.Game;

/// <summary>One download: what is wanted, and who hears of it.</summary>
public sealed class DownloadTask(string url, Uid uid, int timeOut)
{
    public string Url => url;

    public Uid Uid => uid;

    /// <summary>In seconds.</summary>
    public int TimeOut => timeOut;

    /// <summary>The higher, the sooner.</summary>
    public int Priority { get; set; }

    /// <summary>Decides by the answer whether the file is kept in the data folder; null for no.</summary>
    public Func<Uid, HttpAnswer, bool>? NeedToSave { get; set; }

    public Action<Uid>? OnStartDownload { get; set; }

    public Action<Uid, float>? OnProgress { get; set; }

    public Action<Uid, HttpAnswer>? OnDownload { get; set; }

    public Action<Uid, Exception>? OnError { get; set; }
}
