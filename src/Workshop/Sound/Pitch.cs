namespace Twinsight.Workshop.Sound;

/// <summary>Converts note names such as "F#4" to semitone numbers (middle C is 60) and back.</summary>
public static class Pitch
{
    private static readonly string[] Names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    public static double Frequency(int pitch) => 440 * Math.Pow(2, (pitch - 69) / 12.0);

    public static string Name(int pitch) => Names[Class(pitch)] + (pitch / 12 - 1);

    public static int Class(int pitch) => (pitch % 12 + 12) % 12;

    /// <summary>Reads a name without an octave from the start of a text; <paramref name="length"/> is 0 if there is none.</summary>
    public static int ReadClass(ReadOnlySpan<char> text, out int length)
    {
        length = 0;
        if (text.IsEmpty || text[0] is < 'A' or > 'G') return 0;
        int pitch = text[0] switch { 'C' => 0, 'D' => 2, 'E' => 4, 'F' => 5, 'G' => 7, 'A' => 9, _ => 11 };
        length = 1;
        if (text.Length > 1 && text[1] is '#' or 'b')
        {
            pitch += text[1] == '#' ? 1 : -1;
            length = 2;
        }
        return Class(pitch);
    }

    public static bool TryParse(ReadOnlySpan<char> text, out int pitch)
    {
        pitch = ReadClass(text, out int length);
        if (length == 0 || text.Length != length + 1 || text[length] is < '0' or > '8') return false;
        // "Cb4" is the B below C4 and "B#4" the C above B4: the octave belongs to the letter.
        int wrap = text.StartsWith("Cb") ? -12 : text.StartsWith("B#") ? 12 : 0;
        pitch += (text[length] - '0' + 1) * 12 + wrap;
        return true;
    }
}
