using System.Diagnostics;

namespace Twinsight.Bench.Evening;

/// <summary>Controls the mouse and keyboard of a real screen, so that the game gets the same input as from a person.</summary>
/// <remarks>Needs xdotool, ImageMagick and a screen; a virtual screen is enough.</remarks>
internal sealed class DesktopInput : IDisposable
{
    // A single xdotool process runs all commands, because starting one for each command is too slow on a busy machine.
    private Process _hand = StartHand();
    private string _window = "";
    private int _x, _y;

    /// <summary>Finds the window of a program. Returns false while there is none.</summary>
    public bool FindWindow(int program)
    {
        using var search = Start("xdotool", ["search", "--onlyvisible", "--pid", $"{program}", "--name", "^Twinsight$"]);
        _window = search.StandardOutput.ReadToEnd().Trim();
        search.WaitForExit();
        if (_window.Length == 0) return false;
        // Movements over the previous window may still be waiting, and xdotool ends when it comes to one whose window is gone.
        EndHand();
        _hand = StartHand();
        return true;
    }

    public void Move(int x, int y)
    {
        SendCommand($"mousemove --window {_window} {x} {y}");
        (_x, _y) = (x, y);
    }

    /// <summary>Moves the mouse like a person: slowly at the start and end, and in a slight curve.</summary>
    public void Glide(int x, int y)
    {
        const int steps = 15;
        var (fromX, fromY) = (_x, _y);
        for (int i = 1; i < steps; i++)
        {
            double way = (1 - Math.Cos(Math.PI * i / steps)) / 2, swing = Math.Sin(Math.PI * way) * 0.08;
            Move((int)(fromX + (x - fromX) * way + (y - fromY) * swing), (int)(fromY + (y - fromY) * way - (x - fromX) * swing));
            SendCommand("sleep 0.016");
        }
        Move(x, y);
    }

    public void Click() => SendCommand("click 1");

    /// <param name="key">The key's name, such as "Escape" or "Return".</param>
    public void Type(string key) => SendCommand($"key {key}");

    /// <summary>Saves a screenshot of the window, or of the whole screen if there is no window yet.</summary>
    public void SaveScreenshot(string file)
    {
        using var camera = Start("import", ["-window", _window.Length > 0 ? _window : "root", "-quality", "90", file]);
        camera.WaitForExit();
    }

    public void Dispose() => EndHand();

    private static Process StartHand() => Start("xdotool", ["-"]);

    private void EndHand()
    {
        _hand.Kill();
        _hand.WaitForExit();
        _hand.Dispose();
    }

    private void SendCommand(string command)
    {
        if (_hand.HasExited) throw new UnexpectedScreenException("xdotool, which moves the mouse, has ended: " + _hand.StandardError.ReadToEnd());
        _hand.StandardInput.WriteLine(command);
        _hand.StandardInput.Flush();
    }

    private static Process Start(string program, IReadOnlyList<string> arguments) =>
        Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true })
        ?? throw new UnexpectedScreenException($"'{program}' can't be started.");
}
