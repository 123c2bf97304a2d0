namespace Twinsight.Bench.Evening;

/// <summary>Thrown when the game does not behave as the simulated player expects.</summary>
internal sealed class UnexpectedScreenException(string message) : Exception(message);
