using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Which languages have which fonts; the first match counts.</summary>
public sealed class RichFontsControllerSettings
{
    public RichFontFileMeta[] Fonts { get; init; } = [];

    /// <summary>Reads the list that came with the program.</summary>
    public static RichFontsControllerSettings Load() =>
        JsonSerializer.Deserialize<RichFontsControllerSettings>(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "fonts.json")), JsonFormat.Standard)
        ?? throw new InvalidDataException("The list of fonts is empty; install the program again.");
}
