namespace Twinsight.Game;

/// <summary>An overlay with the plain background that fades in over a window before a scene change, and fades out in the next scene.</summary>
public sealed class ScreenCover : Component
{
    private readonly Group _group;

    private ScreenCover(Group group) => _group = group;

    public static ScreenCover Put(Node window)
    {
        var node = new Node("Cover", window) { Active = false }.Stretch();
        node.Add(ScreenBackground.CreateForTransition());
        return node.Add(new ScreenCover(node.Add(new Group())));
    }

    /// <summary>Whether the overlay fully covers the window.</summary>
    public bool HidesWindow => Node.ActiveInTree && _group.Alpha == 1;

    /// <summary>Covers the window immediately.</summary>
    public void HideWindow() => Show(1);

    /// <summary>Fades in over the window, then calls <paramref name="then"/>.</summary>
    public void HideWindow(float seconds, Action then)
    {
        Show(0);
        _group.AlphaTo(1, seconds).OnEnd(then);
    }

    /// <summary>Fades out and removes the overlay.</summary>
    public void RevealWindow(float seconds, Action? then = null)
    {
        Show(1);
        _group.AlphaTo(0, seconds).OnEnd(() =>
        {
            Remove();
            then?.Invoke();
        });
    }

    /// <summary>Removes the overlay immediately.</summary>
    public new void Remove()
    {
        App.Current.Tweens.Stop(_group);
        Node.Active = false;
    }

    private void Show(float alpha)
    {
        App.Current.Tweens.Stop(_group);
        _group.Alpha = alpha;
        Node.Active = true;
        Node.ToFront();
    }
}
