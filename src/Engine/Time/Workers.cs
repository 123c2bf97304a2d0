namespace Twinsight.Engine;

/// <summary>Does slow work beside the main thread; what it finds goes back through <see cref="MainThread"/>.</summary>
public sealed class Workers
{
    private readonly bool _atOnce;

    internal Workers(bool atOnce) => _atOnce = atOnce;

    public void Run(Action work)
    {
        if (_atOnce) Do(work);
        else Task.Run(() => Do(work));
    }

    private static void Do(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Log.Error("Work beside the main thread failed and ends here.", e);
        }
    }
}
