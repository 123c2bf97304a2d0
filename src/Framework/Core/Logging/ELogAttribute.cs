namespace Twinsight.Framework.Core;

/// <summary>Declares the tags under which a class writes its log lines.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ELogAttribute(string tag, params string[] tags) : Attribute
{
    public string[] Tags { get; } = [tag, .. tags];
}
