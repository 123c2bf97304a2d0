namespace Twinsight.Framework.Platform;

/// <summary>The device's languages, best first, as it sends them.</summary>
public sealed class PreferredLanguages
{
    public Language[] Languages = [];
}
