namespace Twinsight.Framework.UI.Elements;

/// <summary>Three rising letters "z" for someone who is asleep.</summary>
public static class SleepLetters
{
    /// <param name="sleeper">A round element; the letters rise from its upper right.</param>
    public static void Put(Node sleeper, ThemeColor ink)
    {
        for (int i = 0; i < 3; i++)
        {
            var letter = Pictures.Icon(sleeper, "sleep", 24 - 5.5f * i, ink);
            letter.Node.Anchor = Vector2.One;
            letter.Node.Offset = new Vector2(-6 + 21 * i, -8 + 19 * i);
            letter.AlphaTo(0.25f, 1.4).From(1 - 0.2f * i).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack).After(0.3 * i);
        }
    }
}
