namespace Twinsight.Game;

/// <summary>Knows the picture of each token that a combo can be worth, and the colours of a bar that belongs to it.</summary>
public static class TokenIcons
{
    private static readonly ButtonColors Silver = ButtonColors.Honey.In(new SKColor(0x9A, 0xA8, 0xC0));
    private static readonly ButtonColors Bronze = ButtonColors.Honey.In(new SKColor(0xD0, 0x82, 0x48));

    public static string Of(TokenType type) => type switch
    {
        TokenType.Gold => "token-gold",
        TokenType.Silver => "token-silver",
        TokenType.Bronze => "token-bronze",
        _ => "token-none",
    };

    public static ButtonColors ColorsOf(TokenType type) => type switch
    {
        TokenType.Silver => Silver,
        TokenType.Bronze => Bronze,
        _ => ButtonColors.Honey,
    };
}
