namespace Twinsight.Framework.Platform;

/// <summary>Passes everything about the privacy notice between game and device.</summary>
[ELog("[privacy]")]
public sealed class EPrivacy : IEPrivacy
{
    private IEPrivacyImplementation? _implementation;

    public event Action<EPrivacyState>? PrivacyPendingChange;

    private IEPrivacyImplementation Implementation => _implementation ??= EPrivacyFactory.GetAndroid(state => PrivacyPendingChange?.Invoke(state));

    /// <summary>Begins to listen to the device; without effect once something else was asked.</summary>
    public void Initialize()
    {
        if (_implementation == null) Implementation.Initialize();
    }

    public EPrivacyState IsEPrivacyNeedToShow() => Implementation.IsEPrivacyNeedToShow();

    public void SeeMoreClick() => Implementation.SeeMoreClick();

    public void SkipClick() => Implementation.SkipClick();

    public void AcceptClick() => Implementation.AcceptClick();

    public void Impression() => Implementation.Impression();
}
