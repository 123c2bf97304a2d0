namespace Twinsight.Engine;

/// <summary>Takes what the devices report and hands it to the tree in the next frame.</summary>
public sealed class Input
{
    private readonly Queue<InputEvent> _reported = new();

    public void Push(in InputEvent reported) => _reported.Enqueue(reported);
}
