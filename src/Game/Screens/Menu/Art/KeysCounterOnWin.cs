namespace Twinsight.Game;

/// <summary>Shows at the corner of a finished picture how many keys were earned with it.</summary>
public static class KeysCounterOnWin
{
    private const float Size = 96, Delay = 0.8f, AppearSeconds = 0.4f;

    /// <param name="picture">The finished picture. The keys appear when it has reached its place.</param>
    public static void Put(Node picture, int keys)
    {
        var medal = CountMedal.Put(picture, "key-gold", Size, Words.Plain($"+{keys}"), -1);
        medal.Anchor = Vector2.One;
        medal.Offset = new Vector2(Measures.Of(-0.32f, phone: -0.36f), -0.42f) * Size;
        var group = medal.Add(new Group { Alpha = 0 });
        medal.Scale = Vector2.Zero;
        group.AlphaTo(1, AppearSeconds).After(Delay);
        medal.ScaleTo(Measures.Of(1f, phone: 0.8f), AppearSeconds).Ease(Easing.OutBack).After(Delay);
    }
}
