namespace QuorModules;

/// <summary>Wraps text in colour tags, for consoles that support rich text.</summary>
public static class DebugStringExtension
{
    public static string Red(this string text) => Paint(text, "red");

    public static string Green(this string text) => Paint(text, "green");

    public static string Yellow(this string text) => Paint(text, "yellow");

    public static string Blue(this string text) => Paint(text, "blue");

    private static string Paint(string text, string color) => $"<color={color}>{text}</color>";
}
