using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>Runs routines for code that is no component itself; they outlive the scene that started them.</summary>
public sealed class RoutineManager : Component
{
    private static RoutineManager? _Instance;

    public static RoutineManager Instance
    {
        get
        {
            if (!_Instance.IsAlive()) _Instance = LastingNode.With<RoutineManager>(nameof(RoutineManager));
            return _Instance;
        }
    }

    public Routine StartCor(IEnumerator<Wait> routine) => Run(routine);

    public void StopCor(Routine handle) => handle.Stop();
}
