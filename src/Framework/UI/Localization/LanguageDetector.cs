using Twinsight.Engine;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Takes the languages that the player chose for the computer, unless the program was started for a certain one.</summary>
public sealed class LanguageDetector(Device device, string? forced = null) : ILanguageDetector
{
    public IReadOnlyList<string> GetLocalizationCodes() => string.IsNullOrEmpty(forced) ? device.Languages : [forced];
}
