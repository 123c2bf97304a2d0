namespace Twinsight.Framework.Core;

/// <summary>A routine can't be run.</summary>
public class RoutineManagerException : Exception
{
    public RoutineManagerException()
    {
    }

    public RoutineManagerException(string message) : base(message)
    {
    }

    public RoutineManagerException(string message, Exception inner) : base(message, inner)
    {
    }
}
