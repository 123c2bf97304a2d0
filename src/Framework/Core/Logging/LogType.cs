namespace Twinsight.Framework.Core;

/// <summary>The kinds of line that an <see cref="IQuorLogger"/> keeps apart.</summary>
public enum LogType { Error, Assert, Warning, Log, Exception }
