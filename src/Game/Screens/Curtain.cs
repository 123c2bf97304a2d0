namespace Twinsight.Game;

/// <summary>A sheet of light behind which a whole window vanishes before another scene takes its place; in the dark theme it is as dark as the ground.</summary>
public sealed class Curtain : Component
{
    private readonly Group _group;

    private Curtain(Group group) => _group = group;

    public static Curtain Put(Node window)
    {
        var node = new Node("Curtain", window) { Active = false }.Stretch();
        node.Add(new PlainColor()).Themed(static p => p.Color = Tones.IsDark ? Tones.GroundBottom : Tones.White);
        return node.Add(new Curtain(node.Add(new Group())));
    }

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
