namespace Twinsight.Framework.Core;

/// <summary>What kind of screen the program is on, and which part of it can be used.</summary>
/// <remarks>
/// The kind is found out when it is first asked for and then stays, whatever happens to the window; orientation and
/// safe area are always those of the moment.
/// </remarks>
public static class ScreenUtils
{
    public static readonly Vector2 PhoneReferenceResolution = new(375, 667);

    private static readonly PerApp<Findings> Found = new();

    /// <summary>The size of a screen that is played inside of the real one, as the gallery does; null for the real one's.</summary>
    public static Vector2? Stage
    {
        get => Current.Stage;
        set => (Current.Stage, Current.ScreenAspect) = (value, 0);
    }

    public static bool IsLandscape => Size.X > Size.Y;

    /// <summary>The long side over the short one.</summary>
    public static float ScreenAspect => Measured.ScreenAspect;

    public static TypeOfMobileDevice DeviceType => Measured.DeviceType;

    public static bool IsTablet => DeviceType == TypeOfMobileDevice.Tablet;

    /// <summary>
    /// The smallest canvas that the game's screens have on this device; a window of another shape makes it larger. A phone's
    /// screens are drawn upright, and need as much height in a window that is wider than high.
    /// </summary>
    public static Vector2 SmallestCanvas => !IsTablet ? PhoneReferenceResolution : IsLandscape ? new Vector2(1024, 768) : new Vector2(768, 1024);

    /// <summary>The part of the screen that nothing covers, in pixels from the lower left.</summary>
    public static Box SafeArea => SafeAreaDetector.SafeArea();

    /// <summary>How fine the screen is; 0 when nobody knows, which makes it a tablet. To be set before the kind is asked for.</summary>
    public static float DotsPerInch
    {
        get => Current.DotsPerInch;
        set => Current.DotsPerInch = value;
    }

    public static ISafeAreaDetector SafeAreaDetector
    {
        get => Current.SafeAreaDetector;
        set => Current.SafeAreaDetector = value;
    }

    /// <summary>Another one finds the kind out anew; what was built before keeps its form.</summary>
    public static IDeviceTypeDetector DeviceTypeDetector
    {
        get => Current.DeviceTypeDetector;
        set => (Current.DeviceTypeDetector, Current.ScreenAspect) = (value, 0);
    }

    private static Screen Screen => App.Current.Screen;

    private static Vector2 Size => Stage ?? Screen.Size;

    private static Findings Current => Found.Value ??= new Findings();

    private static Findings Measured
    {
        get
        {
            var findings = Current;
            if (findings.ScreenAspect > 0) return findings;
            float aspect = Size.Y / Size.X;
            findings.ScreenAspect = aspect < 1 ? 1 / aspect : aspect;
            findings.DeviceType = findings.DeviceTypeDetector.GetDeviceType(findings.ScreenAspect);
            return findings;
        }
    }

    /// <summary>The safe area in the units of a node that fills the screen.</summary>
    public static Box ScaledSafeArea(Node fullScreen) => ScaledSafeArea(fullScreen.Rect);

    /// <summary>The safe area in the units of a rectangle that fills the screen.</summary>
    public static Box ScaledSafeArea(Box rect)
    {
        var scale = rect.Size / Screen.Size;
        var safe = SafeArea;
        return new Box(safe.Min * scale, safe.Size * scale);
    }

    private sealed class Findings
    {
        public Vector2? Stage { get; set; }
        public float ScreenAspect { get; set; }
        public TypeOfMobileDevice DeviceType { get; set; }
        public float DotsPerInch { get; set; }
        public ISafeAreaDetector SafeAreaDetector { get; set; } = new SafeAreaDetectorAndroid();
        public IDeviceTypeDetector DeviceTypeDetector { get; set; } = new DeviceTypeDetectorCommon();
    }

    /// <summary>The kinds of screen that interfaces are laid out for.</summary>
    [Flags]
    public enum TypeOfMobileDevice
    {
        Phone = 1,
        Phone5 = 2,
        PhoneX = 4,
        Tablet = 8,
        All = Phone | Phone5 | PhoneX | Tablet,
    }
}
