/*
 * Turns a chord symbol such as "Bbm7/Eb" into pitch classes from 0 to 11. TryParse splits off the
 * bass after the slash, lets Pitch read the root, and looks up the rest of the name as a quality
 * whose steps are added to the root.
 */
namespace Twinsight.Workshop.Sound.Score;

/// <summary>A chord and its symbol: the pitch classes from the root up, and the pitch class of the bass.</summary>
public sealed record Chord(string Symbol, int Bass, int[] Tones)
{
    /// <summary>
    /// The first three steps must stay root, third (or its substitute) and fifth, because Root,
    /// Third and Fifth read them by index. That is why the ninth of "add9" comes last, as 2.
    /// </summary>
    private static readonly Dictionary<string, int[]> Qualities = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["dim"] = [0, 3, 6],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["7sus4"] = [0, 5, 7, 10],
        ["add9"] = [0, 4, 7, 2],
        ["madd9"] = [0, 3, 7, 2],
        ["m7b5"] = [0, 3, 6, 10],
        ["dim7"] = [0, 3, 6, 9],
    };

    public int Root => Tones[0];
    public int Third => Tones[1];
    public int Fifth => Tones[2];

    public bool Contains(int pitch) => Pitch.Class(pitch) == Bass || Tones.Contains(Pitch.Class(pitch));

    public static bool TryParse(string symbol, out Chord chord)
    {
        chord = new Chord(symbol, 0, []);
        int slash = symbol.IndexOf('/');
        string name = slash < 0 ? symbol : symbol[..slash];
        int root = Pitch.ReadClass(name, out int length);
        if (length == 0 || !Qualities.TryGetValue(name[length..], out var steps)) return false;
        int bass = root;
        if (slash >= 0)
        {
            bass = Pitch.ReadClass(symbol.AsSpan(slash + 1), out int bassLength);
            if (bassLength == 0 || slash + 1 + bassLength != symbol.Length) return false;
        }
        // "Bbm7/Eb" has root 10 and bass 3, and its steps 0, 3, 7, 10 become 10, 1, 5, 8.
        chord = new Chord(symbol, bass, [.. steps.Select(step => Pitch.Class(root + step))]);
        return true;
    }
}
