namespace Twinsight.Game;

/// <summary>An overlay with the plain background that fades in over a window before a scene change, and fades out in the next scene.</summary>
public sealed class Curtain : Component
{
    private readonly Group _group;

    private Curtain(Group group) => _group = group;

    public static Curtain Put(Node window)
    {
        var node = new Node("Curtain", window) { Active = false }.Stretch();
        node.Add(Ground.CreateForTransition());
        return node.Add(new Curtain(node.Add(new Group())));
    }

    /// <summary>Whether the overlay fully covers the window.</summary>
    public bool IsClosed => Node.ActiveInTree && _group.Alpha == 1;

    /// <summary>Covers the window immediately.</summary>
    public void Close() => Show(1);

    /// <summary>Fades in over the window, then calls <paramref name="then"/>.</summary>
    public void Close(float seconds, Action then)
    {
        Show(0);
        _group.AlphaTo(1, seconds).OnEnd(then);
    }

    /// <summary>Fades out and removes the overlay.</summary>
    public void Open(float seconds, Action? then = null)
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
