using System.Diagnostics;

namespace Twinsight.Bench.Evening;

/// <summary>A real screen with a real mouse and keyboard: what the system's own tools do to a window, the program can't tell from a person.</summary>
/// <remarks>It needs xdotool and ImageMagick, and a screen; one in memory will do.</remarks>
internal sealed class Desk : IDisposable
{
    // Reads one command after the other, so that a hand is as quick as a person's on a busy machine too.
    private readonly Process _hand = Start("xdotool", ["-"]);
    private string _window = "";
    private int _x, _y;

    /// <summary>Looks for the program's window; false as long as there is none.</summary>
    public bool FindWindow(int program)
    {
        using var search = Start("xdotool", ["search", "--onlyvisible", "--pid", $"{program}", "--name", "^Twinsight$"]);
        _window = search.StandardOutput.ReadToEnd().Trim();
        search.WaitForExit();
        return _window.Length > 0;
    }

    public void Move(int x, int y)
    {
        Do($"mousemove --window {_window} {x} {y}");
        (_x, _y) = (x, y);
    }

    /// <summary>Moves as an arm does: it starts and ends slowly, and swings a little.</summary>
    public void Glide(int x, int y)
    {
        const int steps = 15;
        var (fromX, fromY) = (_x, _y);
        for (int i = 1; i < steps; i++)
        {
            double way = (1 - Math.Cos(Math.PI * i / steps)) / 2, swing = Math.Sin(Math.PI * way) * 0.08;
            Move((int)(fromX + (x - fromX) * way + (y - fromY) * swing), (int)(fromY + (y - fromY) * way - (x - fromX) * swing));
            Do("sleep 0.016");
        }
        Move(x, y);
    }

    public void Click() => Do("click 1");

    /// <param name="key">Such as "Escape" or "Return".</param>
    public void Type(string key) => Do($"key {key}");

    /// <summary>Takes a picture of the window as it is on the screen, or of the whole screen while there is none.</summary>
    public void Shoot(string file)
    {
        using var camera = Start("import", ["-window", _window.Length > 0 ? _window : "root", "-quality", "90", file]);
        camera.WaitForExit();
    }

    public void Dispose()
    {
        _hand.StandardInput.Close();
        _hand.WaitForExit();
        _hand.Dispose();
    }

    private void Do(string command)
    {
        if (_hand.HasExited) throw new EveningException("xdotool ended, without which there is no mouse: " + _hand.StandardError.ReadToEnd());
        _hand.StandardInput.WriteLine(command);
        _hand.StandardInput.Flush();
    }

    private static Process Start(string program, IReadOnlyList<string> arguments) =>
        Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true })
        ?? throw new EveningException($"'{program}' can't be started.");
}
