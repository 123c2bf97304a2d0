namespace Twinsight.Framework.Sound;

/// <summary>Why something is silent; it is until the last reason has gone.</summary>
internal sealed class MuteReasons
{
    private readonly HashSet<string> _reasons = [];

    /// <summary>Raised with the first reason (true) and without any (false).</summary>
    public event Action<bool>? Changed;

    public bool IsMuted => _reasons.Count > 0;

    public void Add(string reason)
    {
        if (_reasons.Add(reason) && _reasons.Count == 1) Changed?.Invoke(true);
    }

    public void Remove(string reason)
    {
        if (_reasons.Remove(reason) && _reasons.Count == 0) Changed?.Invoke(false);
    }
}
