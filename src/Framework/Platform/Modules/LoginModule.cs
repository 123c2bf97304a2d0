namespace Twinsight.Framework.Platform;

/// <summary>Would log the player in at a social network; no computer offers that to the game, and it says so.</summary>
internal sealed class LoginModule : NativeModule
{
    private const string Refusal = """{"error":"not available on this computer","code":-3}""";

    public LoginModule(NativeSide side)
    {
        Do<string>("FacebookLoginInit", _ => { });
        Do("Facebook_Login", () => side.Send("Facebook_LoginFailed", Refusal));
        Do("Facebook_Logout", () => { });
        Answer("Facebook_IsLoggedIn", () => false);
        Do("Facebook_UserData", () => side.Send("Facebook_UserDataFailed", Refusal));
    }
}
