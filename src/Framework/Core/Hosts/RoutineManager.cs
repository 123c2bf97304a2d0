namespace Twinsight.Framework.Core;

/// <summary>Runs routines for code that is not a component. They survive scene changes.</summary>
public sealed class RoutineManager : Component
{
    private static readonly PerApp<RoutineManager> Existing = new();

    public static RoutineManager Instance => Existing.Value ??= PersistentNode.CreateWith<RoutineManager>(nameof(RoutineManager));

    public Routine StartCor(IEnumerator<Wait> routine) => Run(routine);

    public void StopCor(Routine handle) => handle.Stop();
}
