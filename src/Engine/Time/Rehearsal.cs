using System.Reflection;
using System.Runtime.CompilerServices;

namespace Twinsight.Engine;

/// <summary>Gets code ready to run, beside the game. Otherwise the first frames of each new screen do that, for every method that they call.</summary>
/// <remarks>Only for a program that was translated beforehand: translating everything would take minutes.</remarks>
public static class Rehearsal
{
    private const BindingFlags All = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static void Run(IEnumerable<Assembly> assemblies, CancellationToken stop)
    {
        foreach (var type in assemblies.SelectMany(static assembly => assembly.GetTypes()))
        {
            stop.ThrowIfCancellationRequested();
            if (type.ContainsGenericParameters) continue;
            foreach (var method in type.GetMethods(All)) Prepare(method);
            foreach (var constructor in type.GetConstructors(All)) Prepare(constructor);
        }
    }

    private static void Prepare(MethodBase method)
    {
        if (method.IsAbstract || method.ContainsGenericParameters) return;
        try
        {
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
        catch (Exception e) when (e is TypeLoadException or MissingMemberException or FileNotFoundException or ArgumentException or NotSupportedException)
        {
            // What it needs is not on this system; whoever calls it all the same learns that then.
        }
    }
}
