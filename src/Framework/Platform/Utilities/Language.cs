namespace Twinsight.Framework.Platform;

/// <summary>A language that the player chose for the device, in its parts; parts that it lacks are empty.</summary>
public sealed class Language
{
    public string Code = "";
    public string Country = "";
    public string Variant = "";
    public string Script = "";

    /// <summary>Takes a tag such as "de", "pt-BR" or "zh-Hant-TW" apart.</summary>
    public static Language Parse(string tag)
    {
        var parts = tag.Split('-');
        var language = new Language { Code = parts[0] };
        foreach (var part in parts.Skip(1))
        {
            if (part.Length == 4 && char.IsLetter(part[0])) language.Script = part;
            else if (part.Length is 2 or 3 && language.Country.Length == 0) language.Country = part;
            else language.Variant = part;
        }
        return language;
    }
}
