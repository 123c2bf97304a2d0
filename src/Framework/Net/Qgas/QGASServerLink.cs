namespace Twinsight.Framework.Net.Qgas;

/// <summary>The address and the timeouts of the asset server.</summary>
public sealed class QGASServerLink : BaseServerLink
{
    public const string ModuleNameConst = "QGAS";

    private Func<string> _link = static () => "";
    private int _timeOut = 60;
    private readonly List<int> _requestDelays = [30, 60, 120, 240, 300];
    private float _requestStartedTimeOutSeconds = 5;
    private float _requestDoesntProgressTimeOutSeconds = 10;

    public override string ModuleName => ModuleNameConst;

    /// <summary>Returns the server's base address, ending in "/api/v1/"; empty if it is not known yet.</summary>
    public override string GetLink() => _link();

    public void SetLink(string link) => _link = () => link;

    /// <summary>Sets a function that returns the current address. It is called for each request.</summary>
    public void SetLink(Func<string> link) => _link = link;

    public override int GetTimeout() => _timeOut;

    public void SetTimeout(int seconds) => _timeOut = seconds;

    public override List<int> GetRequestDelays() => _requestDelays;

    /// <summary>Returns the maximum number of seconds until the first byte arrives.</summary>
    public float GetRequestStartedTimeOutSeconds() => _requestStartedTimeOutSeconds;

    public void SetRequestStartedTimeOutSeconds(float seconds) => _requestStartedTimeOutSeconds = seconds;

    /// <summary>Returns the maximum number of seconds that a download may make no progress.</summary>
    public float GetRequestDoesntProgressTimeOutSeconds() => _requestDoesntProgressTimeOutSeconds;

    public void SetRequestDoesntProgressTimeOutSeconds(float seconds) => _requestDoesntProgressTimeOutSeconds = seconds;
}

/// <summary>Holds the address of the asset server that the game uses.</summary>
public static class QgasExtensions
{
    private static readonly PerApp<string> SavedLink = new();

    /// <summary>
    /// The server's base address, ending in "/api/v1/". Set at the start of the program,
    /// to the configured server or else to the built-in one; empty before that.
    /// </summary>
    public static string ProductionLink
    {
        get => SavedLink.Value ?? "";
        set => SavedLink.Value = value;
    }

    /// <summary>Makes the link always return the current <see cref="ProductionLink"/>, even if that is set later.</summary>
    public static void UpdateLink(QGASServerLink serverLink) => serverLink.SetLink(() => ProductionLink);
}
