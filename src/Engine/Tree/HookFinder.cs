/*
 * Looks up "On" plus the name of each flag by reflection, so a hook's flag and method must be
 * renamed together.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Twinsight.Engine;

/// <summary>Finds the hooks that a component type overrides, once for each type.</summary>
internal static class HookFinder
{
    private static readonly ConcurrentDictionary<Type, Hooks> Cache = [];

    public static Hooks Of(Type type)
    {
        if (Cache.TryGetValue(type, out var hooks)) return hooks;
        foreach (var hook in Enum.GetValues<Hooks>())
        {
            if (hook == Hooks.None) continue;
            var method = type.GetMethod("On" + hook, BindingFlags.Instance | BindingFlags.NonPublic);
            if (method != null && method.DeclaringType != typeof(Component)) hooks |= hook;
        }
        // Two threads may get here for the same type, but both store equal flags.
        return Cache[type] = hooks;
    }
}
