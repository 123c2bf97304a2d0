/*
 * Shows a single medal icon during its flight. The movement is up to the caller: StartFly and
 * StopFly only switch the node on and off, each with its own sound. Put starts with the empty
 * icon, so ShowToken has to choose the medal.
 */
namespace Twinsight.Game;

/// <summary>A point of a combo on its way from a find to the combo bar.</summary>
public sealed class TokenFlyObject : Component
{
    private readonly Image _token;

    private TokenFlyObject(Image token) => _token = token;

    public static TokenFlyObject Put(Node parent)
    {
        var token = Pictures.Icon(parent, IconOf(TokenType.None), Measures.Of(36, phone: 26));
        // The flying icon must not intercept taps meant for what lies below it.
        token.CatchesInput = false;
        return token.Node.Add(new TokenFlyObject(token));
    }

    public static string IconOf(TokenType type) => type switch
    {
        TokenType.Gold => "token-gold",
        TokenType.Silver => "token-silver",
        TokenType.Bronze => "token-bronze",
        _ => "token-none",
    };

    public void ShowToken(TokenType type) => _token.ShowIcon(IconOf(type));

    public void StartFly()
    {
        Node.Active = true;
        SoundsManager.PlaySound(SoundType.TokenFlight);
    }

    public void StopFly()
    {
        Node.Active = false;
        SoundsManager.PlaySound(SoundType.TokenCounter);
    }
}
