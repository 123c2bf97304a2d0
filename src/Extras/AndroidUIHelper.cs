namespace Twinsight.Framework.UI.Kit;

/// <summary>Sets the colours of the system's status bar and navigation bar.</summary>
public static class AndroidUIHelper
{
    private const int WinR = 74, WinG = 144, WinB = 226;

    public static SystemBars Bars { get; } = new();

    public static void SetStatusBarColor(int r, int g, int b) => Bars.Status = new SKColor((byte)r, (byte)g, (byte)b);

    public static void SetNavBarColor(int r, int g, int b) => Bars.Navigation = new SKColor((byte)r, (byte)g, (byte)b);

    public static void SetStatusBarDefaultColor() => Bars.Status = null;

    public static void SetNavBarDefaultColor() => Bars.Navigation = null;

    /// <summary>Sets the blue of the screens after a won level.</summary>
    public static void SetWinStatusBarColor() => SetStatusBarColor(WinR, WinG, WinB);

    /// <inheritdoc cref="SetWinStatusBarColor"/>
    public static void SetWinNavBarColor() => SetNavBarColor(WinR, WinG, WinB);
}

/// <summary>The last requested colours of a phone's system bars. A desktop has no such bars and only stores the colours.</summary>
public sealed class SystemBars
{
    /// <summary>The bar's colour; null for the system's default.</summary>
    public SKColor? Status { get; set; }

    /// <inheritdoc cref="Status"/>
    public SKColor? Navigation { get; set; }
}
