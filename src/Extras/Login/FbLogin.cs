namespace Twinsight.Framework.Platform;

/// <summary>Logs the player in to a social network.</summary>
public interface IFbLogin
{
    /// <summary>Initializes the login. If the player is below the legal age, all later requests fail.</summary>
    void Initialize(bool isRestrictedByAge);

    void Login(FbLoginResultDelegate? callback);

    void Logout();

    bool IsLoggedIn();

    void RequestUserData(FbLoginResultDelegate? callback);
}

/// <summary>Blocks requests to the social network until it is initialized, and always for players below the legal age.</summary>
public class FbLogin(IFbLoginInternal device) : IFbLogin
{
    private bool _isInitialized, _isRestrictedByAge;

    private bool IsAvailable => _isInitialized && !_isRestrictedByAge;

    public void Initialize(bool isRestrictedByAge)
    {
        if (_isInitialized) return;
        _isRestrictedByAge = isRestrictedByAge;
        device.Initialize();
        _isInitialized = true;
    }

    public void Login(FbLoginResultDelegate? callback)
    {
        if (IsAvailable) device.Login(callback);
        else ReportUnavailable(callback);
    }

    public void Logout()
    {
        if (IsAvailable) device.Logout();
    }

    public bool IsLoggedIn() => IsAvailable && device.IsLoggedIn();

    public void RequestUserData(FbLoginResultDelegate? callback)
    {
        if (IsAvailable) device.RequestUserData(callback);
        else ReportUnavailable(callback);
    }

    private void ReportUnavailable(FbLoginResultDelegate? callback) =>
        callback?.Invoke(FacebookResultType.Failed, _isRestrictedByAge ? new(-2, "age gate") : new(-1, "not initialized"), null);
}

/// <summary>The result of a request to the social network.</summary>
public enum FacebookResultType { Success, Failed, Canceled }

/// <summary>The error of a failed request to the social network.</summary>
public readonly record struct FbLoginError(int Code, string? Message);

/// <summary>Receives the result of a request to the social network, on the device's thread.</summary>
public delegate void FbLoginResultDelegate(FacebookResultType result, FbLoginError error, FbUserData? data);

/// <summary>The player's data from the social network.</summary>
public sealed record FbUserData(string? id, string? name, string? url, string? email);

/// <summary>Writes the login's debug messages to the log.</summary>
[ELog(Tag)]
public static class FbLog
{
    public const string Tag = "[FbLogin]";

    public static void Log(string message) => EDebug.LogD(Tag, message);
}
