namespace Twinsight.Framework.Platform;

/// <summary>The colours of a support desk that the device itself displays. The properties are named as in its JSON.</summary>
public sealed record ZendeskTheme(int themeId, NavigationBar navigationBar, SearchBar searchBar)
{
    /// <summary>Returns the available themes; there is only a dark one.</summary>
    public static List<ZendeskTheme> SetupThemes()
    {
        string black = ToStringHexRgba(SKColors.Black), grey = ToStringHexRgba(new SKColorF(0.5f, 0.5f, 0.5f));
        return [new ZendeskTheme(1, new NavigationBar(1, false, ToStringHexRgba(SKColors.White), grey, black), new SearchBar(1, grey, black))];
    }

    /// <summary>Formats a colour as the support desk expects it: "#RRGGBBAA".</summary>
    public static string ToStringHexRgba(SKColorF color)
    {
        return $"#{Pair(color.Red)}{Pair(color.Green)}{Pair(color.Blue)}{Pair(color.Alpha)}";

        static string Pair(float part) => ((byte)Math.Clamp(MathF.Round(part * 255), 0, 255)).ToString("X2", null);
    }
}

/// <summary>The title bar of the support desk.</summary>
public sealed record NavigationBar(int style, bool translucent, string textColor, string tintColor, string backgroundColor);

/// <summary>The search field of the support desk.</summary>
public sealed record SearchBar(int style, string tintColor, string backgroundColor);
