/*
 * Maps a medal type to its icon name, with "token-none" for every type not listed.
 */
namespace Twinsight.Game;

/// <summary>Returns the icon of each medal.</summary>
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
