namespace Twinsight.Framework.Core;

/// <summary>The classes of a stream as its writer knew them.</summary>
public sealed class SerializationDescription
{
    // Real records nest a few levels deep; damaged ones can pretend any number and would exhaust the stack.
    internal const int MostLevels = 64;

    private int _level;

    public List<SerializationDescriptionClass> Classes { get; } = [];

    /// <summary>The first class with that id.</summary>
    public SerializationDescriptionClass? GetClass(byte marker)
    {
        foreach (var described in Classes)
            if (described.Id == marker) return described;
        return null;
    }

    /// <summary>Called before a value that holds further values is read.</summary>
    internal void Enter()
    {
        if (++_level > MostLevels) throw TooDeep();
    }

    internal void Leave() => _level--;

    internal static InvalidDataException TooDeep() => new($"The record is damaged: its values are nested more than {MostLevels} levels deep.");
}
