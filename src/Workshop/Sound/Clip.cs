using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Twinsight.Workshop.Sound;

/// <summary>Stereo samples from -1 to 1 at a sample rate. The caller that requested the clip disposes it.</summary>
public sealed record Clip(int Rate, Samples Left, Samples Right) : IDisposable
{
    public double Seconds => Left.Count / (double)Rate;

    public void Dispose()
    {
        Left.Dispose();
        Right.Dispose();
    }
}

/// <summary>The samples of one channel, initially silent.</summary>
/// <remarks>A piece of music takes 20 MB per channel. This memory is returned to the system at once, while the runtime would keep it for a long time.</remarks>
[CollectionBuilder(typeof(Samples), nameof(Of))]
public sealed unsafe class Samples(int count) : IReadOnlyList<float>, IDisposable
{
    private float* _first = (float*)NativeMemory.AllocZeroed((nuint)count, sizeof(float));

    public int Count { get; private set; } = count;

    public Span<float> Span => new(_first, Count);

    public float this[int index] => Span[index];

    public static Samples Of(ReadOnlySpan<float> samples)
    {
        var copy = new Samples(samples.Length);
        samples.CopyTo(copy.Span);
        return copy;
    }

    public IEnumerator<float> GetEnumerator()
    {
        for (int i = 0; i < Count; i++) yield return this[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Dispose()
    {
        NativeMemory.Free(_first);
        _first = null;
        Count = 0;
    }
}
