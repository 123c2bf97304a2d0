namespace Twinsight.Bench.Evening;

/// <summary>Says what a player missed, as a sentence.</summary>
internal sealed class EveningException(string message) : Exception(message);
