namespace Twinsight.Workshop.Sound.Synth;

/// <summary>Random numbers from -1 to 1. Equal seeds give the same numbers on every machine.</summary>
public struct Noise(int seed)
{
    private uint _state = (uint)seed * 2654435761u | 1u;

    public double Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return _state / 2147483648.0 - 1;
    }
}
