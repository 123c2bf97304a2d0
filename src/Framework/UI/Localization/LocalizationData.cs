using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>The texts of one language.</summary>
public sealed class LocalizationData<T>
{
    /// <summary>The texts in the order of their file.</summary>
    public List<LocalizationItem<T>> LocalizationList { get; init; } = [];

    [JsonIgnore]
    public Dictionary<string, T> LocalizationDictionary { get; set; } = [];

    [JsonIgnore]
    public bool IsArabic { get; set; }

    [JsonIgnore]
    public bool IsDefault { get; set; }
}
