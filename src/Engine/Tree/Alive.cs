using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Engine;

/// <summary>Checks for references that may be null or point to a destroyed object.</summary>
public static class Alive
{
    public static bool IsAlive([NotNullWhen(true)] this Node? node) => node is { IsDestroyed: false };

    public static bool IsAlive([NotNullWhen(true)] this Component? component) => component is { IsDestroyed: false };
}
