/*
 * Connects the social network's login to the device's native module, which answers later through
 * messages instead of return values. A request stores its callback and calls the module; OnMessage
 * matches the answer's name to a Callbacks member and passes the parsed data to the stored
 * callback. FbLoginAndroid puts FbLogin's checks in front, so blocked requests never reach the
 * module.
 */
namespace Twinsight.Framework.Platform;

/// <summary>The device's part of the social network's login, without the age check.</summary>
public interface IFbLoginInternal
{
    void Initialize();

    void Login(FbLoginResultDelegate? callback);

    void Logout();

    bool IsLoggedIn();

    void RequestUserData(FbLoginResultDelegate? callback);
}

/// <summary>Calls the device's login module. Answers are passed to the callback of the latest request.</summary>
public sealed class FbLoginAndroidInternal : IFbLoginInternal
{
    /// <summary>
    /// Login and user data have separate fields, so the two requests can run at once. A second
    /// request of the same kind replaces the callback of the first.
    /// </summary>
    private FbLoginResultDelegate? _loginCallback, _userDataCallback;

    /// <summary>
    /// The names are compared with the names of the incoming messages, so renaming a member stops
    /// its answer from being recognized.
    /// </summary>
    private enum Callbacks
    {
        Facebook_LoginFinished,
        Facebook_LoginFailed,
        Facebook_LoginCancelled,
        Facebook_UserDataFinished,
        Facebook_UserDataFailed,
    }

    private static NativeModule Module => NativeModules.Current.Find(LoginModule.Name);

    public void Initialize()
    {
        // Registered before the module starts, so that a message sent during the start already has
        // a listener.
        QuorDispatcherAndroid.RegisterListener(OnMessage);
        Module.Call("FacebookLoginInit", """{"logs":"False"}""");
    }

    public void Login(FbLoginResultDelegate? callback)
    {
        _loginCallback = callback;
        Module.Call("Facebook_Login");
    }

    public void Logout()
    {
        if (IsLoggedIn()) Module.Call("Facebook_Logout");
    }

    public bool IsLoggedIn() => Module.Call<bool>("Facebook_IsLoggedIn");

    public void RequestUserData(FbLoginResultDelegate? callback)
    {
        _userDataCallback = callback;
        Module.Call("Facebook_UserData");
    }

    private static void Succeed(FbLoginResultDelegate? callback, string data) =>
        callback?.Invoke(FacebookResultType.Success, default, NativeMessage.Read<FbUserData>(data));

    private static void Fail(FbLoginResultDelegate? callback, string data)
    {
        // If no error can be read from the data, the callback still runs, with code 0 and no
        // message.
        var error = NativeMessage.Read<FacebookLoginError>(data);
        callback?.Invoke(FacebookResultType.Failed, new FbLoginError(error?.code ?? 0, error?.error), null);
    }

    private void OnMessage(string message, string data)
    {
        if (!NativeMessage.TryName(message, out Callbacks callback)) return;
        FbLog.Log(message);
        switch (callback)
        {
            case Callbacks.Facebook_LoginFinished: Succeed(_loginCallback, data); break;
            case Callbacks.Facebook_LoginFailed: Fail(_loginCallback, data); break;
            case Callbacks.Facebook_LoginCancelled: _loginCallback?.Invoke(FacebookResultType.Canceled, default, null); break;
            case Callbacks.Facebook_UserDataFinished: Succeed(_userDataCallback, data); break;
            case Callbacks.Facebook_UserDataFailed: Fail(_userDataCallback, data); break;
        }
    }

    private sealed record FacebookLoginError(string? error, int code);
}

/// <summary>The social network's login on this device, with the age check.</summary>
public sealed class FbLoginAndroid() : FbLogin(new FbLoginAndroidInternal());
