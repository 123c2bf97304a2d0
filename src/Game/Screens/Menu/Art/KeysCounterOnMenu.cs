namespace Twinsight.Game;

/// <summary>Says how many keys lie on no picture yet, and lets them fly into the pictures: first into the next level's, then into those after it.</summary>
public sealed class KeysCounterOnMenu : Component
{
    /// <summary>So many keys fly out of view, to pictures there; the others are simply in their places.</summary>
    public const int MaxKeysSentToInvisiblePreviewCount = 10;

    private const float Height = 64, StartDelay = 0.4f, PopSeconds = 0.2f, FlySeconds = 0.2f, PauseSeconds = 0.4f, KeySize = 48;

    private readonly Counter _counter;
    private readonly Node _flyingKey;
    private IReadOnlyList<CellDataLevelPreview> _previews = [];
    private PaintpairScrollController? _list;
    private Action<Level, int>? _onPlaced;
    private Action? _onComplete;
    private Routine? _flight;

    private KeysCounterOnMenu(Counter counter, Node flyingKey) => (_counter, _flyingKey) = (counter, flyingKey);

    /// <summary>The keys that are left.</summary>
    public int Count { get; private set; }

    /// <param name="sky">Where the keys fly: over the pictures.</param>
    public static KeysCounterOnMenu Put(Node parent, Node sky)
    {
        var counter = Counter.Put(parent, "key-gold", 0, Measures.Of(Height, phone: 52));
        var key = Pictures.Icon(sky, "key-gold", KeySize);
        (key.Node.Active, key.CatchesInput) = (false, false);
        return counter.Node.Add(new KeysCounterOnMenu(counter, key.Node));
    }

    /// <param name="cells">All levels, as the row shows them.</param>
    /// <param name="onPlaced">Told for each picture on which keys were laid, and how many.</param>
    public void Init(int keys, IReadOnlyList<CellDataLevelPreview> cells, PaintpairScrollController list, Action<Level, int> onPlaced)
    {
        (Count, _previews, _list, _onPlaced) = (keys, cells, list, onPlaced);
        _counter.Show(keys);
    }

    /// <summary>Lets the keys fly one by one.</summary>
    /// <param name="onComplete">Also done when the flight is interrupted.</param>
    public void Play(Action onComplete)
    {
        StopAnimation();
        _onComplete = onComplete;
        _flight = Run(Flying());
    }

    /// <summary>Ends a flight; the keys that are left are in their places at once.</summary>
    public void StopAnimation()
    {
        if (_flight == null) return;
        _flight.Stop();
        End();
    }

    /// <summary>Lays all keys on the pictures at once, as far as these need any.</summary>
    public void DistributeKeys()
    {
        foreach (var cell in FromCurrent())
            if (Count > 0 && cell.NeedKeys > 0) Place(cell, Math.Min(cell.NeedKeys, Count), withAnimation: false);
        _counter.Show(Count);
    }

    private IEnumerator<Wait> Flying()
    {
        yield return Wait.Seconds(StartDelay);
        var icon = _counter.Icon.Node;
        icon.ScaleTo(1.25f, PopSeconds).Ease(Easing.OutBack);
        yield return Wait.Seconds(PopSeconds + PauseSeconds);
        icon.ScaleTo(1, PopSeconds);
        int invisible = 0;
        bool wasVisible = false;
        foreach (var cell in FromCurrent())
        {
            if (cell.NeedKeys <= 0) continue;
            if (Count == 0 || invisible == MaxKeysSentToInvisiblePreviewCount) break;
            if (wasVisible) yield return Wait.Seconds(PauseSeconds);
            while (cell.NeedKeys > 0 && Count > 0 && invisible < MaxKeysSentToInvisiblePreviewCount)
            {
                var view = _list?.GetKeysPosition(cell.Level);
                wasVisible = view != null;
                if (!wasVisible) invisible++;
                _counter.Show(Count - 1);
                Fly(view?.KeyPosition ?? _list?.InvisiblePreviewKeyPosition ?? icon.Position);
                yield return Wait.Seconds(FlySeconds);
                _flyingKey.Active = false;
                Place(cell, 1, withAnimation: true);
                SoundsManager.PlaySound(SoundType.ArtKeyFly);
            }
        }
        End();
    }

    private void Fly(Vector2 target)
    {
        _flyingKey.StopTweens();
        (_flyingKey.Active, _flyingKey.Position, _flyingKey.Scale) = (true, _counter.Icon.Node.Position, new Vector2(0.95f));
        _flyingKey.PositionTo(target, FlySeconds);
        _flyingKey.ScaleTo(0.5f, FlySeconds);
    }

    private void End()
    {
        _flight = null;
        _flyingKey.Active = false;
        DistributeKeys();
        var onComplete = _onComplete;
        _onComplete = null;
        onComplete?.Invoke();
    }

    private void Place(CellDataLevelPreview cell, int count, bool withAnimation)
    {
        Count -= count;
        _onPlaced?.Invoke(cell.Level, count);
        if (_list?.GetKeysPosition(cell.Level) is { } view) view.Preview.UpdateKeysCounter(cell.KeysCurrent + count, withAnimation);
        else cell.KeysCurrent += count;
    }

    private IEnumerable<CellDataLevelPreview> FromCurrent() => _previews.SkipWhile(static cell => !cell.IsActiveLevel);
}
