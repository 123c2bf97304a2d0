namespace Twinsight.Framework.Platform;

/// <summary>Ads from module version 4.12.1: banners fit the room that the game keeps, and stay clear of the screen's covered edges.</summary>
public class QuorAdsProviderAndroid_v4_12_1 : QuorAdsProviderAndroid_v4_12
{
    private int _maxBannerHeight = -1;

    public override void SetBannerNormalizedRect(Box rect, bool force)
    {
        int most = (int)MathF.Round(rect.Size.Y * App.Current.Screen.Size.Y, MidpointRounding.ToEven);
        _maxBannerHeight = NativeClass.Call<int>("GetBannerHeight", most);
    }

    public override int GetBannerHeight() => _maxBannerHeight > 0 ? _maxBannerHeight : base.GetBannerHeight();

    public override void ShowBanner(QuorBannerPosition position, string placement) =>
        ShowBanner(position, placement, position == QuorBannerPosition.top ? 0 : (int)MathF.Ceiling(ScreenUtils.SafeArea.Min.Y));
}
