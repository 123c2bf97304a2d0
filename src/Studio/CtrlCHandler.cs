namespace Twinsight.Studio;

/// <summary>Turns Ctrl+C into a cancellation token, so that a command can stop without losing its finished results.</summary>
internal sealed class CtrlCHandler : IDisposable
{
    private readonly CancellationTokenSource _stop = new();

    public CtrlCHandler() => Console.CancelKeyPress += Cancel;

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
