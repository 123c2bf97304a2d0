namespace Twinsight.Game;

/// <summary>What something costs, in goods.</summary>
public sealed record Price(params Valuable[] Currency);
