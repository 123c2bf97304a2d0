namespace Twinsight.Framework.Platform;

/// <summary>The colours of a support desk that a device shows itself. The records are named as in its JSON.</summary>
public sealed record ZendeskTheme(int themeId, NavigationBar navigationBar, SearchBar searchBar)
{
    /// <summary>Those that a desk can choose from: a dark one.</summary>
    public static List<ZendeskTheme> SetupThemes()
    {
        string black = ToStringHexRgba(SKColors.Black), grey = ToStringHexRgba(new SKColorF(0.5f, 0.5f, 0.5f));
        return [new ZendeskTheme(1, new NavigationBar(1, false, ToStringHexRgba(SKColors.White), grey, black), new SearchBar(1, grey, black))];
    }

    /// <summary>A colour as the desk reads it: "#FF8C9FFF", with how much it covers at the end.</summary>
    public static string ToStringHexRgba(SKColorF color)
    {
        return $"#{Pair(color.Red)}{Pair(color.Green)}{Pair(color.Blue)}{Pair(color.Alpha)}";

        static string Pair(float part) => ((byte)Math.Clamp(MathF.Round(part * 255), 0, 255)).ToString("X2", null);
    }
}

/// <summary>The bar with the desk's title.</summary>
public sealed record NavigationBar(int style, bool translucent, string textColor, string tintColor, string backgroundColor);

/// <summary>The field in which one looks for an answer.</summary>
public sealed record SearchBar(int style, string tintColor, string backgroundColor);
