namespace Twinsight.Game;

/// <summary>An exchange that is offered: goods for a price.</summary>
public sealed record Purchase(string Uid, Valuable[] Products, Price Price) : IUnique;
