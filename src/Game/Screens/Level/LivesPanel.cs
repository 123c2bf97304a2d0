namespace Twinsight.Game;

/// <summary>A row with a heart for each life.</summary>
public sealed class LivesPanel : Component
{
    private const double DelayPerHeart = 0.1;

    private readonly List<LifeObject> _lives = [];
    private int _count;

    private LivesPanel() { }

    public static LivesPanel Put(Node parent)
    {
        var node = new Node("Lives", parent).AsRow(Measures.Of(4, phone: 3));
        return node.Add(new LivesPanel());
    }

    public void CreateLives(int lives) => CreateLives(lives, lives);

    /// <summary>Creates the row on the first call, and lights up one heart after another.</summary>
    public void CreateLives(int lives, int total)
    {
        if (_lives.Count > 0) return;
        _count = lives;
        for (int i = 0; i < total; i++)
        {
            int place = i;
            var life = LifeObject.Put(Node);
            _lives.Add(life);
            // Another life may be lost before this heart lights up.
            Tween.Call(i * DelayPerHeart, () => life.SetOn(place < _count, animation: true), life);
        }
    }

    public void SetLives(int count)
    {
        _count = count;
        for (int i = 0; i < _lives.Count; i++) _lives[i].SetOn(i < count, animation: true);
    }

    public void Clear()
    {
        foreach (var life in _lives) life.Node.Destroy();
        _lives.Clear();
    }
}

/// <summary>A heart that pops up when a life is gained, and breaks when the life is lost.</summary>
public sealed class LifeObject : Component
{
    private const double PopDelay = 0.6, PopSeconds = 0.1;

    private readonly Image _on;
    private bool _isOn;

    private LifeObject(Image on) => _on = on;

    /// <summary>Adds an empty heart.</summary>
    public static LifeObject Put(Node parent)
    {
        float size = Measures.Of(32, phone: 26);
        var place = Pictures.Icon(parent, "life-lost", size).Node;
        var on = Pictures.Icon(place, "life-full", size);
        (on.Node.Active, on.CatchesInput) = (false, false);
        return place.Add(new LifeObject(on));
    }

    public void SetOn(bool isOn, bool animation)
    {
        bool isChange = _isOn != isOn;
        _isOn = isOn;
        if (!isChange) return;
        var heart = _on.Node;
        heart.StopTweens();
        (heart.Offset, heart.Scale, _on.Color) = (Vector2.Zero, Vector2.One, SKColors.White);
        if (!animation) heart.Active = isOn;
        else if (isOn)
        {
            (heart.Active, heart.Scale, _on.Color) = (true, new Vector2(1.5f), SKColors.White.WithAlpha(0));
            heart.ScaleTo(1, PopSeconds).After(PopDelay);
            _on.AlphaTo(1, PopSeconds).After(PopDelay);
        }
        else
        {
            heart.Active = false;
            BrokenHeart.Put(Node);
        }
    }
}
