using System.Globalization;

namespace Twinsight.Framework.Platform;

/// <summary>The colours of a support desk that is shown inside the program; colours are texts such as "#808080FF".</summary>
public sealed record ZendeskTheme(int themeId, NavigationBar navigationBar, SearchBar searchBar)
{
    /// <summary>Grey on black.</summary>
    public static ZendeskTheme Dark { get; } = new(1,
        new NavigationBar(1, false, ToStringHexRgba(SKColors.White), ToStringHexRgba(SKColors.Gray), ToStringHexRgba(SKColors.Black)),
        new SearchBar(1, ToStringHexRgba(SKColors.Gray), ToStringHexRgba(SKColors.Black)));

    public static string ToStringHexRgba(SKColor color) =>
        string.Create(CultureInfo.InvariantCulture, $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}{color.Alpha:X2}");
}

/// <summary>The bar with the way back.</summary>
public sealed record NavigationBar(int style, bool translucent, string textColor, string tintColor, string backgroundColor);

/// <summary>The bar in which the player types what the question is about.</summary>
public sealed record SearchBar(int style, string tintColor, string backgroundColor);
