namespace Twinsight.Workshop.Levels;

/// <summary>Finds differences that are so close together that the game may count a tap on one for the other.</summary>
internal static class TapRules
{
    // The game finds a difference whose box is within this distance of the tap. Boxes are at least one unit of the game's world wide and high, which is 100 px.
    private const float Reach = 37.5f;
    private const int SmallestBox = 100;

    // The maximum share of a difference that may be this close to another one.
    private const double Edge = 0.05;

    public static void Check(PaintedLevel level, List<string> complaints)
    {
        foreach (var tapped in level.Sprites)
        {
            var targets = FindVisiblePoints(level, tapped);
            foreach (var other in level.Sprites)
            {
                // If a tap reaches two differences, the one in picture B is found first. Within one picture, either may be.
                if (other == tapped || (tapped.Difference.Side == 'B' && other.Difference.Side == 'A')) continue;
                var box = TapBox(other.Box);
                double share = (double)targets.Count(point => Reaches(point, box)) / targets.Count;
                if (share > Edge)
                    complaints.Add($"{other.Difference.Name} is so close to {tapped.Difference.Name} that {share:p0} of the taps on {tapped.Difference.Name} may find {other.Difference.Name} instead");
            }
        }
    }

    // Returns the points where players see the difference, and tap.
    private static List<SKPointI> FindVisiblePoints(PaintedLevel level, DifferenceSprite sprite)
    {
        using var without = level.CopyWithout(sprite);
        SKColor[] a = sprite.Bitmap.Pixels, b = without.Pixels;
        var points = new List<SKPointI>(sprite.Changed);
        for (int i = 0; i < a.Length; i++)
            if (a[i].Alpha != 0 && DifferenceSprite.IsVisible(a[i].Blue - b[i].Blue, a[i].Green - b[i].Green, a[i].Red - b[i].Red))
                points.Add(new(sprite.Box.Left + i % sprite.Box.Width, sprite.Box.Top + i / sprite.Box.Width));
        return points;
    }

    private static bool Reaches(SKPointI tap, SKRectI box)
    {
        int right = tap.X - Math.Clamp(tap.X, box.Left, box.Right), down = tap.Y - Math.Clamp(tap.Y, box.Top, box.Bottom);
        return right * right + down * down < Reach * Reach;
    }

    private static SKRectI TapBox(SKRectI box)
    {
        box.Inflate(Math.Max(0, (SmallestBox - box.Width) / 2), Math.Max(0, (SmallestBox - box.Height) / 2));
        return box;
    }
}
