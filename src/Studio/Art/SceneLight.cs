using SkiaSharp;

namespace Twinsight.Studio.Art;

/// <summary>The light of a scene: every derived colour, shadow and haze comes from these.</summary>
/// <param name="Light">What the sun or lamp adds at the upper left of things.</param>
/// <param name="Shade">The cool colour of shadows.</param>
/// <param name="Haze">What far things fade into.</param>
/// <param name="Tint">What every colour is multiplied with, by <paramref name="TintAmount"/>.</param>
/// <param name="SunX">Where the shadow of a thing one pixel high ends, to the right.</param>
/// <param name="SunY">Where the shadow of a thing one pixel high ends, downwards.</param>
public sealed record SceneLight(SKColor Light, SKColor Shade, SKColor Haze, SKColor Tint, float TintAmount, float SunX, float SunY);
