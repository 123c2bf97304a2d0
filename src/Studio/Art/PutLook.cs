namespace Twinsight.Studio.Art;

/// <summary>How the scene's light falls on a drawing; a group hands these values to its children.</summary>
/// <param name="Haze">0 near, 0.3 to 0.5 far away.</param>
/// <param name="Form">Strength of the common light and shade on its form; 0 for sky and ground.</param>
/// <param name="Cast">Strength of its shadow on the ground.</param>
/// <param name="Reflect">Strength of its mirror image in water.</param>
/// <param name="Lit">1 for what shines by itself and ignores the scene's tint.</param>
public sealed record PutLook(float Haze, float Form, float Cast, float Reflect, float Opacity, float Lit);
