namespace Twinsight.Game;

/// <summary>The bare ground, into which a whole window vanishes before another scene takes its place, and from which the next one appears.</summary>
public sealed class Curtain : Component
{
    private readonly Group _group;

    private Curtain(Group group) => _group = group;

    public static Curtain Put(Node window)
    {
        var node = new Node("Curtain", window) { Active = false }.Stretch();
        node.Add(Ground.Bare());
        return node.Add(new Curtain(node.Add(new Group())));
    }

    /// <summary>Whether nothing else of the window is to be seen.</summary>
    public bool IsClosed => Node.ActiveInTree && _group.Alpha == 1;

    /// <summary>Covers the window at once.</summary>
    public void Close() => Show(1);

    /// <summary>Covers the window, and goes on when nothing of it is seen any more.</summary>
    public void Close(float seconds, Action then)
    {
        Show(0);
        _group.AlphaTo(1, seconds).OnEnd(then);
    }

    /// <summary>Lets the window appear.</summary>
    public void Open(float seconds, Action? then = null)
    {
        Show(1);
        _group.AlphaTo(0, seconds).OnEnd(() =>
        {
            Remove();
            then?.Invoke();
        });
    }

    /// <summary>Takes it away at once.</summary>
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
