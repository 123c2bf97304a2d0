namespace Twinsight.Framework.Net.Qgas;

/// <summary>What a caller holds while an asset is on its way: how far it is, from 0 to 100.</summary>
public sealed class QGASRequest(ulong id)
{
    private int _progress;
    private Routine? _watchingWebRequestRoutine;

    public event Action<int>? OnProgressChanged;

    public ulong Id { get; } = id;

    /// <summary>Never goes down; a failure leaves it where it is.</summary>
    public int Progress
    {
        get => _progress;
        internal set
        {
            if (value <= _progress) return;
            _progress = value;
            try
            {
                OnProgressChanged?.Invoke(value);
            }
            catch (Exception e)
            {
                Log.Error("Whoever watches the progress of an asset failed; the asset still comes.", e);
            }
        }
    }

    /// <summary>Takes the progress from a download until told to stop.</summary>
    internal void StartWatchingWebRequest(RequestHelper requestHelper, WebRequest webRequest)
    {
        StopWatchingWebRequest();
        _watchingWebRequestRoutine = requestHelper.Run(Watch());

        IEnumerator<Wait> Watch()
        {
            while (_progress < 100)
            {
                yield return Wait.NextFrame;
                Progress = (int)(webRequest.DownloadProgress * 100);
            }
        }
    }

    internal void StopWatchingWebRequest() => _watchingWebRequestRoutine?.Stop();
}
