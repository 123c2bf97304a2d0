namespace Twinsight.Framework.Core;

/// <summary>What code throws that can't go on with a routine of the <see cref="RoutineManager"/>.</summary>
public sealed class RoutineManagerException : Exception
{
    public RoutineManagerException() { }

    public RoutineManagerException(string message) : base(message) { }

    public RoutineManagerException(string message, Exception innerException) : base(message, innerException) { }
}
