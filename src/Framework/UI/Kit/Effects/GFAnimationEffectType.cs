namespace Twinsight.Framework.UI.Kit;

/// <summary>The ways in which <see cref="GFAnimationEffect"/> lets something come and go.</summary>
public enum GFAnimationEffectType
{
    None, FadeIn, FadeOut, BubleIn, BubleOut, BubleFadeIn, BubleFadeOut,
    MoveUpIn, MoveUpOut, MoveLeftIn, MoveRightOut, MoveDownIn, MoveDownOut,
}
