namespace Twinsight.Game;

/// <summary>The base of small figures that play a short animation.</summary>
/// <param name="elements">The moving parts, whose positions can be saved and restored.</param>
public abstract class BaseEmotionAnimator(params Node[] elements) : Component
{
    private AnimatorElementState[] _elementStates = [];

    /// <summary>Creates the animation, which starts in the next frame.</summary>
    public abstract Sequence CreateEmotionTween();

    public void SaveInitialState() => _elementStates = Array.ConvertAll(elements, e => new AnimatorElementState(e.Offset, e.Scale, e.Rotation));

    public void RestoreInitialState()
    {
        for (int i = 0; i < _elementStates.Length; i++)
            (elements[i].Offset, elements[i].Scale, elements[i].Rotation) = (_elementStates[i].AnchoredPosition, _elementStates[i].Scale,
                _elementStates[i].Rotation);
    }
}

/// <summary>The initial position, size and rotation of a figure's part.</summary>
public readonly record struct AnimatorElementState(Vector2 AnchoredPosition, Vector2 Scale, float Rotation);
