using Twinsight.Engine;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Takes the languages that the player chose for the computer.</summary>
public sealed class LanguageDetector(Device device) : ILanguageDetector
{
    public IReadOnlyList<string> GetLocalizationCodes() => device.Languages;
}
