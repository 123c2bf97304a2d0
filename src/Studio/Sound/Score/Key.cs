/*
 * Holds a scale as a tonic and the name of a mode, and tells which pitches belong to it.
 */
namespace Twinsight.Studio.Sound.Score;

/// <summary>The scale in which a piece is written.</summary>
public sealed record Key(int Tonic, string Mode)
{
    /// <summary>
    /// Semitones above the tonic.
    /// </summary>
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
    };

    /// <summary>
    /// With tonic 2 in major, pitch 6 lies 4 semitones above the tonic and belongs to the scale.
    /// </summary>
    public bool Contains(int pitch) => Modes[Mode].Contains(Pitch.Class(pitch - Tonic));

    /// <summary>
    /// The key is set even on failure, perhaps with an unknown mode on which Contains would throw.
    /// </summary>
    public static bool TryParse(string tonic, string mode, out Key key)
    {
        key = new Key(Pitch.ReadClass(tonic, out int length), mode);
        return length == tonic.Length && length > 0 && Modes.ContainsKey(mode);
    }
}
