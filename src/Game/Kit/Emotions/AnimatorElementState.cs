namespace Twinsight.Game;

/// <summary>Where one part of a figure stood before it began to move.</summary>
public readonly record struct AnimatorElementState(Vector2 AnchoredPosition, Vector2 Scale, float Rotation);
