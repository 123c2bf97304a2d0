namespace Twinsight.Framework.Core;

/// <summary>The classes of a stream as its writer knew them.</summary>
public sealed class SerializationDescription
{
    public List<SerializationDescriptionClass> Classes { get; } = [];

    /// <summary>The first class with that id.</summary>
    public SerializationDescriptionClass? GetClass(byte marker)
    {
        foreach (var described in Classes)
            if (described.Id == marker) return described;
        return null;
    }
}
