using System.Text.Json;

namespace Twinsight.Framework.UI.Themes;

/// <summary>The light and the dark value of every tone.</summary>
internal sealed class ToneTable
{
    private readonly SKColor[][] _themes;

    /// <summary>Reads {"Ink": ["3B2A4A", "FFF3E4"], …}: a colour for each theme, or one for all.</summary>
    public ToneTable(JsonElement tones, int themes)
    {
        var names = Enum.GetNames<Tone>();
        _themes = new SKColor[themes][];
        for (int theme = 0; theme < themes; theme++)
        {
            _themes[theme] = new SKColor[names.Length];
            for (int i = 0; i < names.Length; i++)
            {
                if (!tones.TryGetProperty(names[i], out var value))
                    throw new InvalidDataException($"The themes have no colour for the tone {names[i]}; add it to tones.json.");
                _themes[theme][i] = Parse((value.ValueKind == JsonValueKind.Array ? value[theme] : value).GetString() ?? "");
            }
        }
    }

    public SKColor Of(Tone tone, int theme) => _themes[(uint)theme < (uint)_themes.Length ? theme : 0][(int)tone];

    /// <summary>Reads "RRGGBB", which may be followed by how much it covers: "2A1838 60 %".</summary>
    private static SKColor Parse(string text)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float covers = 100;
        if (parts.Length == 0 || parts[0].Length != 6 || !SKColor.TryParse(parts[0], out var color)
            || parts.Length > 1 && !float.TryParse(parts[1].TrimEnd('%'), out covers))
            throw new InvalidDataException($"The themes name a colour '{text}'; write it as RRGGBB or RRGGBB 60 %.");
        return color.WithAlpha((byte)MathF.Round(covers * 2.55f));
    }
}
