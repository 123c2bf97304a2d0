namespace Twinsight.Engine;

/// <summary>The severity of a line in the log.</summary>
public enum LogLevel { Info, Warning, Error }
