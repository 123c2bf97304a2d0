namespace Twinsight.Framework.Platform;

/// <summary>The social network's login on one kind of device, without the questions that come before it.</summary>
public interface IFbLoginInternal
{
    void Initialize();

    void Login(FbLoginResultDelegate? callback);

    void Logout();

    bool IsLoggedIn();

    void RequestUserData(FbLoginResultDelegate? callback);
}
