namespace Twinsight.Framework.Platform;

/// <summary>Turns the screen for ads that need it another way round.</summary>
public interface IAdsScreenRotator
{
    void BeforeShowCall();

    void OnAdsStateChanged(AdState state);
}
