namespace Twinsight.Framework.Net.Qgas;

/// <summary>Where the asset server is, and how patient its client is.</summary>
public sealed class QGASServerLink : BaseServerLink
{
    public const string ModuleNameConst = "QGAS";

    private Func<string> _link = static () => "";
    private int _timeOut = 60;
    private readonly List<int> _requestDelays = [30, 60, 120, 240, 300];
    private float _requestStartedTimeOutSeconds = 5;
    private float _requestDoesntProgressTimeOutSeconds = 10;

    public override string ModuleName => ModuleNameConst;

    /// <summary>The base address, ending in "/api/v1/"; empty as long as nobody knows it.</summary>
    public override string GetLink() => _link();

    public void SetLink(string link) => _link = () => link;

    /// <summary>Takes the address anew from there whenever it is needed.</summary>
    public void SetLink(Func<string> link) => _link = link;

    public override int GetTimeout() => _timeOut;

    public void SetTimeout(int seconds) => _timeOut = seconds;

    public override List<int> GetRequestDelays() => _requestDelays;

    /// <summary>The most seconds until the first byte comes.</summary>
    public float GetRequestStartedTimeOutSeconds() => _requestStartedTimeOutSeconds;

    public void SetRequestStartedTimeOutSeconds(float seconds) => _requestStartedTimeOutSeconds = seconds;

    /// <summary>The most seconds that a download may stand still.</summary>
    public float GetRequestDoesntProgressTimeOutSeconds() => _requestDoesntProgressTimeOutSeconds;

    public void SetRequestDoesntProgressTimeOutSeconds(float seconds) => _requestDoesntProgressTimeOutSeconds = seconds;
}

/// <summary>Says which asset server the game uses.</summary>
public static class QgasExtensions
{
    private static readonly PerApp<string> Known = new();

    /// <summary>
    /// The server's base address, ending in "/api/v1/". The program sets it when it starts: to the configured server,
    /// else to the one that runs inside it; until then it is empty.
    /// </summary>
    public static string ProductionLink
    {
        get => Known.Value ?? "";
        set => Known.Value = value;
    }

    /// <summary>Makes the link follow <see cref="ProductionLink"/>, also when that becomes known later.</summary>
    public static void UpdateLink(QGASServerLink serverLink) => serverLink.SetLink(() => ProductionLink);
}
