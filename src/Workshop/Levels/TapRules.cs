namespace Twinsight.Workshop.Levels;

/// <summary>Finds the differences that a player taps and whose neighbour the game takes instead.</summary>
internal static class TapRules
{
    // The game finds a difference whose box is this near to the tap. In its world a box has at least one unit a side: 100 px.
    private const float Reach = 37.5f;
    private const int SmallestBox = 100;

    // So much of a thing's edge may lie that near to another.
    private const double Edge = 0.05;

    public static void Check(IReadOnlyList<Sprite> sprites, List<string> complaints)
    {
        foreach (var tapped in sprites)
            foreach (var other in sprites)
            {
                // Of two that a tap reaches, picture B's is found first; in one picture either may be.
                if (other == tapped || (tapped.Difference.Side == 'B' && other.Difference.Side == 'A')) continue;
                double share = Share(tapped, TapBox(other.Box));
                if (share > Edge) complaints.Add($"{other.Difference.Name} is so near to {tapped.Difference.Name} that {share:p0} of the taps on that may find it instead");
            }
    }

    private static SKRectI TapBox(SKRectI box)
    {
        box.Inflate(Math.Max(0, (SmallestBox - box.Width) / 2), Math.Max(0, (SmallestBox - box.Height) / 2));
        return box;
    }

    // How much of what changes lies within reach of a box.
    private static double Share(Sprite sprite, SKRectI box)
    {
        var near = SKRectI.Inflate(box, (int)Reach + 1, (int)Reach + 1);
        if (!near.IntersectsWith(sprite.Box)) return 0;
        var pixels = sprite.Bitmap.Pixels;
        int all = 0, within = 0;
        for (int i = 0; i < pixels.Length; i++)
        {
            if (pixels[i].Alpha == 0) continue;
            all++;
            int x = sprite.Box.Left + i % sprite.Box.Width, y = sprite.Box.Top + i / sprite.Box.Width;
            int right = x - Math.Clamp(x, box.Left, box.Right), down = y - Math.Clamp(y, box.Top, box.Bottom);
            if (right * right + down * down < Reach * Reach) within++;
        }
        return (double)within / all;
    }
}
