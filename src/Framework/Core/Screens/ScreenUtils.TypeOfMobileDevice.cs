namespace Twinsight.Framework.Core;

public static partial class ScreenUtils
{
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
