namespace Twinsight.Game;

/// <summary>The base of the small figures that show a feeling for a moment.</summary>
/// <param name="elements">The parts that move.</param>
public abstract class BaseEmotionAnimator(params Node[] elements) : Component
{
    private AnimatorElementState[] _elementStates = [];

    /// <summary>Builds the animation, which begins with the next frame.</summary>
    public abstract Sequence CreateEmotionTween();

    public void SaveInitialState() => _elementStates = Array.ConvertAll(elements, e => new AnimatorElementState(e.Offset, e.Scale, e.Rotation));

    public void RestoreInitialState()
    {
        for (int i = 0; i < _elementStates.Length; i++)
            (elements[i].Offset, elements[i].Scale, elements[i].Rotation) = (_elementStates[i].AnchoredPosition, _elementStates[i].Scale,
                _elementStates[i].Rotation);
    }
}

/// <summary>Where one part of a figure stood before it began to move.</summary>
public readonly record struct AnimatorElementState(Vector2 AnchoredPosition, Vector2 Scale, float Rotation);
