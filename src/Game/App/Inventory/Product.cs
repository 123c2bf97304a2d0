namespace Twinsight.Game;

/// <summary>One kind of goods that a player can own.</summary>
public sealed record Product(string Uid) : IUnique;
