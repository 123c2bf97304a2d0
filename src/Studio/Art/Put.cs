using SkiaSharp;

namespace Twinsight.Studio.Art;

/// <summary>One drawing at its place in a scene.</summary>
/// <param name="Difference">Number of the difference that it belongs to, or -1 when both pictures always show it.</param>
/// <param name="New">Of a difference's drawings: true for what the changed picture shows, false for what the other one shows.</param>
public sealed record Put(
    string File, SKMatrix Matrix, string? Colours, PutLook Look, SKBlendMode Blend, int Difference, bool New);
