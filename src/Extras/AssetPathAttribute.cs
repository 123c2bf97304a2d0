namespace Twinsight.Framework.Core;

/// <summary>Marks a text property of a settings record as the path of a built-in resource, and names the resource's type.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetPathAttribute : Attribute
{
    public AssetPathAttribute(Type type)
    {
        if (type == null || !IsEngineType(type)) throw new ArgumentException($"'{type}' isn't a type that the engine can load.", nameof(type));
        TargetType = type;
    }

    public Type TargetType { get; }

    private static bool IsEngineType(Type type)
    {
        for (var kind = type; kind != null; kind = kind.BaseType)
            if (kind.Assembly == typeof(App).Assembly) return true;
        return false;
    }
}
