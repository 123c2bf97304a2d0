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
