namespace Twinsight.Game;

/// <summary>An amount of one kind of goods.</summary>
public sealed record Valuable(Product Product, int Amount);
