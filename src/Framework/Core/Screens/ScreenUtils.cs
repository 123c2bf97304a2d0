namespace Twinsight.Framework.Core;

/// <summary>The device type, orientation and safe area of the current screen.</summary>
/// <remarks>Device type and aspect ratio are determined at the first access and don't follow the window. All other values are always current.</remarks>
public static class ScreenUtils
{
    public static readonly Vector2 PhoneReferenceResolution = new(375, 667);

    private static readonly PerApp<ScreenMeasurements> Measurements = new();

    /// <summary>The size of a simulated screen inside the real one, as used by the gallery; null to use the real screen.</summary>
    public static Vector2? Stage
    {
        get => Current.Stage;
        set => (Current.Stage, Current.ScreenAspect) = (value, 0);
    }

    public static bool IsLandscape => Size.X > Size.Y;

    /// <summary>The length of the screen's long side divided by the short side.</summary>
    public static float ScreenAspect => Measured.ScreenAspect;

    public static TypeOfMobileDevice DeviceType => Measured.DeviceType;

    public static bool IsTablet => DeviceType == TypeOfMobileDevice.Tablet;

    /// <summary>
    /// The minimum canvas size of the game's screens on this device; the canvas is larger in a window of
    /// another shape. Phone screens are always in portrait and need that height even in a landscape window.
    /// </summary>
    public static Vector2 SmallestCanvas => !IsTablet ? PhoneReferenceResolution : IsLandscape ? new Vector2(1024, 768) : new Vector2(768, 1024);

    /// <summary>The safe area in pixels, measured from the lower left corner.</summary>
    public static Box SafeArea => SafeAreaDetector.SafeArea();

    /// <summary>The screen's density; 0 if unknown, which makes it a tablet. Set it before the device type is first read.</summary>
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

    /// <summary>Setting a detector determines the device type again. Existing elements keep their layout.</summary>
    public static IDeviceTypeDetector DeviceTypeDetector
    {
        get => Current.DeviceTypeDetector;
        set => (Current.DeviceTypeDetector, Current.ScreenAspect) = (value, 0);
    }

    private static Screen Screen => App.Current.Screen;

    private static Vector2 Size => Stage ?? Screen.Size;

    private static ScreenMeasurements Current => Measurements.Value ??= new ScreenMeasurements();

    private static ScreenMeasurements Measured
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

    /// <summary>Returns the safe area in the units of a node that fills the screen.</summary>
    public static Box ScaledSafeArea(Node fullScreen) => ScaledSafeArea(fullScreen.Rect);

    /// <summary>Returns the safe area in the units of a rectangle that fills the screen.</summary>
    public static Box ScaledSafeArea(Box rect)
    {
        var scale = rect.Size / Screen.Size;
        var safe = SafeArea;
        return new Box(safe.Min * scale, safe.Size * scale);
    }

    private sealed class ScreenMeasurements
    {
        public Vector2? Stage { get; set; }
        public float ScreenAspect { get; set; }
        public TypeOfMobileDevice DeviceType { get; set; }
        public float DotsPerInch { get; set; }
        public ISafeAreaDetector SafeAreaDetector { get; set; } = new SafeAreaDetectorAndroid();
        public IDeviceTypeDetector DeviceTypeDetector { get; set; } = new DeviceTypeDetectorCommon();
    }

    /// <summary>The device types that screens are laid out for.</summary>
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
