/*
 * Run picks an animation by type, puts the node in its starting state where the case needs one,
 * and passes the tween to Play, which selects the clock. Vertical moves are relative to the
 * position stored by RememberPosition, horizontal ones to offset zero.
 */
using static Twinsight.Framework.UI.Kit.GFAnimationEffectType;

namespace Twinsight.Framework.UI.Kit;

/// <summary>Shows or hides a node with one of several animations.</summary>
public sealed class GFAnimationEffect(Node node)
{
    /// <summary>
    /// Stays (0, 0) until RememberPosition is called. Storing it again after MoveUpOut would record
    /// the lowered position and shift later vertical moves.
    /// </summary>
    private Vector2 _start;
    private bool _isIndependent;

    /// <summary>Stores the node's current position, at which the animations start or end. Must be called before the first one.</summary>
    public void RememberPosition() => _start = node.Offset;

    /// <param name="isIndependent">Whether the animation continues while the game's time is paused.</param>
    public void Run(GFAnimationEffectType type, float duration, bool isIndependent)
    {
        // Set before the switch, because Play reads it for every tween.
        _isIndependent = isIndependent;
        switch (type)
        {
            case FadeIn or FadeOut: Fade(type == FadeIn, duration); break;
            case BubleIn or BubleOut: PlayBubble(type == BubleIn, duration); break;
            case BubleFadeIn or BubleFadeOut:
                PlayBubble(type == BubleFadeIn, duration);
                Fade(type == BubleFadeIn, duration);
                break;
            case MoveUpIn:
                // With a stored y of 50 and a height of 200, the node jumps to -150 and rises to
                // 50.
                node.Offset = _start - new Vector2(0, node.Height);
                Play(node.OffsetTo(_start, duration).Ease(Easing.OutBack));
                break;
            // Sinks from the node's current offset, which isn't reset first.
            case MoveUpOut: Play(node.OffsetTo(_start - new Vector2(0, node.Height), duration).Ease(Easing.InSine)); break;
            case MoveLeftIn:
                // A node 400 wide starts at x = 600, and its y becomes 0.
                node.Offset = new Vector2(1.5f * node.Width, 0);
                Play(node.OffsetTo(Vector2.Zero, duration).Ease(Easing.OutQuad).After(0.05));
                break;
            case MoveRightOut:
                node.Offset = Vector2.Zero;
                Play(node.OffsetTo(new Vector2(-1.5f * node.Width, 0), duration).Ease(Easing.OutQuad));
                break;
        }
    }

    private void Fade(bool isIn, float duration)
    {
        var group = node.GetOrAdd<Group>();
        group.Alpha = isIn ? 0 : 1;
        Play(group.AlphaTo(isIn ? 1 : 0, duration));
    }

    private void PlayBubble(bool isIn, float duration)
    {
        node.Scale = new Vector2(isIn ? 0.5f : 1);
        // Both directions swell to 1.1 first: with a duration of 0.5, that takes 0.4 seconds, and
        // settling at 1 or 0.5 takes the last 0.1.
        Play(new Sequence(node).Append(node.ScaleTo(1.1f, duration * 0.8)).Append(node.ScaleTo(isIn ? 1 : 0.5f, duration * 0.2)));
    }

    private void Play(Tween tween)
    {
        if (_isIndependent) tween.InRealTime();
    }
}

/// <summary>The animations of <see cref="GFAnimationEffect"/>.</summary>
public enum GFAnimationEffectType
{
    None, FadeIn, FadeOut, BubleIn, BubleOut, BubleFadeIn, BubleFadeOut,
    MoveUpIn, MoveUpOut, MoveLeftIn, MoveRightOut, MoveDownIn, MoveDownOut,
}
