namespace Twinsight.Framework.Platform;

/// <summary>Logs the player in at a social network.</summary>
public interface IFbLogin
{
    /// <summary>A player who is too young by law gets nothing but refusals.</summary>
    void Initialize(bool isRestrictedByAge);

    void Login(FbLoginResultDelegate? callback);

    void Logout();

    bool IsLoggedIn();

    void RequestUserData(FbLoginResultDelegate? callback);
}

/// <summary>Lets only players of sufficient age, and only after the start, reach the social network.</summary>
public class FbLogin(IFbLoginInternal device) : IFbLogin
{
    private bool _isInitialized, _isRestrictedByAge;

    private bool IsOpen => _isInitialized && !_isRestrictedByAge;

    public void Initialize(bool isRestrictedByAge)
    {
        if (_isInitialized) return;
        _isRestrictedByAge = isRestrictedByAge;
        device.Initialize();
        _isInitialized = true;
    }

    public void Login(FbLoginResultDelegate? callback)
    {
        if (IsOpen) device.Login(callback);
        else Refuse(callback);
    }

    public void Logout()
    {
        if (IsOpen) device.Logout();
    }

    public bool IsLoggedIn() => IsOpen && device.IsLoggedIn();

    public void RequestUserData(FbLoginResultDelegate? callback)
    {
        if (IsOpen) device.RequestUserData(callback);
        else Refuse(callback);
    }

    private void Refuse(FbLoginResultDelegate? callback) =>
        callback?.Invoke(FacebookResultType.Failed, _isRestrictedByAge ? new(-2, "age gate") : new(-1, "not initialized"), null);
}

/// <summary>How a request to the social network ended.</summary>
public enum FacebookResultType { Success, Failed, Canceled }

/// <summary>Why a request to the social network failed.</summary>
public readonly record struct FbLoginError(int Code, string? Message);

/// <summary>Takes the end of a request to the social network, on the device's thread.</summary>
public delegate void FbLoginResultDelegate(FacebookResultType result, FbLoginError error, FbUserData? data);

/// <summary>What the social network tells about the player.</summary>
public sealed record FbUserData(string? id, string? name, string? url, string? email);

/// <summary>The debug lines of the social login.</summary>
[ELog(Tag)]
public static class FbLog
{
    public const string Tag = "[FbLogin]";

    public static void Log(string message) => EDebug.LogD(Tag, message);
}
