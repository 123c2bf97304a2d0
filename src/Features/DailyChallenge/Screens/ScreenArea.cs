namespace Twinsight.DailyChallenge;

/// <summary>An area of the screen, relative to its size and from the lower left corner. Lets an animation continue in another window.</summary>
public readonly record struct ScreenArea(Vector2 Min, Vector2 Max)
{
    public static ScreenArea Of(Node node)
    {
        var screen = App.Current.Screen.Size;
        var rect = node.Rect;
        Vector2 one = node.ToScreen(rect.Min) / screen, other = node.ToScreen(rect.Max) / screen;
        // In a mirrored window, left and right are swapped.
        return new ScreenArea(Vector2.Min(one, other), Vector2.Max(one, other));
    }

    /// <summary>Returns the centre of the area in a node's own coordinates.</summary>
    public Vector2 MiddleIn(Node node) => node.FromScreen((Min + Max) / 2 * App.Current.Screen.Size);

    /// <summary>Returns the size of the area in a node's own units.</summary>
    public Vector2 SizeIn(Node node)
    {
        var screen = App.Current.Screen.Size;
        return Vector2.Abs(node.FromScreen(Max * screen) - node.FromScreen(Min * screen));
    }
}
