namespace Twinsight.Studio;

/// <summary>Lets whoever presses Ctrl+C stop what is under way without losing what is finished.</summary>
internal sealed class Interruption : IDisposable
{
    private readonly CancellationTokenSource _stop = new();

    public Interruption() => Console.CancelKeyPress += Cancel;

    public CancellationToken Token => _stop.Token;

    public void Dispose()
    {
        Console.CancelKeyPress -= Cancel;
        _stop.Dispose();
    }

    private void Cancel(object? sender, ConsoleCancelEventArgs pressed)
    {
        pressed.Cancel = true;
        _stop.Cancel();
    }
}
