using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>The separators of numbers, for the languages that differ from English.</summary>
public sealed class CultureInfoConfig
{
    public List<CultureInfoData>? CulturesInfo { get; init; }

    /// <summary>Reads the separators that came with the program.</summary>
    public static CultureInfoConfig? Load() => JsonSerializer.Deserialize<CultureInfoConfig>(
        File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "texts", "separators.json")), JsonFormat.Standard);
}
