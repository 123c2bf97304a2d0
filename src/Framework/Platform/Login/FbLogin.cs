/*
 * Guards the device's social login behind two conditions: Initialize has run, and the player isn't
 * restricted by age. While closed, requests with a callback fail through it, Logout does nothing
 * and IsLoggedIn is false.
 */
namespace Twinsight.Framework.Platform;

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
        // Set last, so that if the device's start throws, the login stays closed and Initialize
        // can be tried again.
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
