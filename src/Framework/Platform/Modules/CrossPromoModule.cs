namespace Twinsight.Framework.Platform;

/// <summary>Would advertise the maker's other games; there are none.</summary>
internal sealed class CrossPromoModule : NativeModule
{
    public CrossPromoModule()
    {
        Do("CrossPromoInit", () => { });
        Answer("CrossPromoShow", () => false);
    }
}
