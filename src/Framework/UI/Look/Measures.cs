namespace Twinsight.Framework.UI.Look;

/// <summary>Chooses between the two forms that many elements have: <c>Measures.Of(48, phone: 40)</c>.</summary>
public static class Measures
{
    public static bool IsPhone => !ScreenUtils.IsTablet;

    public static T Of<T>(T tablet, T phone) => IsPhone ? phone : tablet;
}
