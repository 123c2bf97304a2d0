namespace QuorModules;

/// <summary>Wraps text in colour tags, for consoles that support rich text.</summary>
public static class DebugStringExtension
{
    public static string Red(this string text) => Colorize(text, "red");

    public static string Green(this string text) => Colorize(text, "green");

    public static string Yellow(this string text) => Colorize(text, "yellow");

    public static string Blue(this string text) => Colorize(text, "blue");

    private static string Colorize(string text, string color) => $"<color={color}>{text}</color>";
}
