namespace Twinsight.Game;

/// <summary>Knows the picture of each token that a combo can be worth.</summary>
public static class TokenIcons
{
    public static string Of(TokenType type) => type switch
    {
        TokenType.Gold => "token-gold",
        TokenType.Silver => "token-silver",
        TokenType.Bronze => "token-bronze",
        _ => "token-none",
    };
}
