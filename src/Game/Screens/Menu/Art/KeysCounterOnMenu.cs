namespace Twinsight.Game;

/// <summary>Shows the number of keys that are not on a picture yet, and lets them fly to the pictures, from the next level's on.</summary>
public sealed class KeysCounterOnMenu : Component
{
    /// <summary>The maximum number of keys that fly to pictures outside the view. The others are placed without animation.</summary>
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

    /// <summary>The number of keys that are not on a picture yet.</summary>
    public int Count { get; private set; }

    /// <param name="sky">The parent node of the flying keys, in front of the pictures.</param>
    public static KeysCounterOnMenu Put(Node parent, Node sky)
    {
        var counter = Counter.Put(parent, "key-gold", 0, Measures.Of(Height, phone: 52));
        var key = Pictures.Icon(sky, "key-gold", KeySize);
        (key.Node.Active, key.CatchesInput) = (false, false);
        return counter.Node.Add(new KeysCounterOnMenu(counter, key.Node));
    }

    /// <param name="cells">All levels, in the order of the row.</param>
    /// <param name="onPlaced">Called for each picture that gets keys, with their number.</param>
    public void Init(int keys, IReadOnlyList<CellDataLevelPreview> cells, PaintpairScrollController list, Action<Level, int> onPlaced)
    {
        (Count, _previews, _list, _onPlaced) = (keys, cells, list, onPlaced);
        _counter.Show(keys);
    }

    /// <summary>Lets the keys fly one by one.</summary>
    /// <param name="onComplete">Called at the end, also when the animation is interrupted.</param>
    public void Play(Action onComplete)
    {
        StopAnimation();
        _onComplete = onComplete;
        _flight = Run(FlyKeys());
    }

    /// <summary>Stops the animation and places the remaining keys at once.</summary>
    public void StopAnimation()
    {
        if (_flight == null) return;
        _flight.Stop();
        End();
    }

    /// <summary>Places the keys on the pictures that need them, without animation.</summary>
    public void DistributeKeys()
    {
        foreach (var cell in GetCellsFromCurrent())
            if (Count > 0 && cell.NeedKeys > 0) PlaceKeys(cell, Math.Min(cell.NeedKeys, Count), withAnimation: false);
        _counter.Show(Count);
    }

    private IEnumerator<Wait> FlyKeys()
    {
        yield return Wait.Seconds(StartDelay);
        var icon = _counter.Icon.Node;
        icon.ScaleTo(1.25f, PopSeconds).Ease(Easing.OutBack);
        yield return Wait.Seconds(PopSeconds + PauseSeconds);
        icon.ScaleTo(1, PopSeconds);
        int invisible = 0;
        bool wasVisible = false;
        foreach (var cell in GetCellsFromCurrent())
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
                FlyKeyTo(view?.KeyPosition ?? _list?.InvisiblePreviewKeyPosition ?? icon.Position);
                yield return Wait.Seconds(FlySeconds);
                _flyingKey.Active = false;
                PlaceKeys(cell, 1, withAnimation: true);
                SoundsManager.PlaySound(SoundType.ArtKeyFly);
            }
        }
        End();
    }

    private void FlyKeyTo(Vector2 target)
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

    private void PlaceKeys(CellDataLevelPreview cell, int count, bool withAnimation)
    {
        Count -= count;
        _onPlaced?.Invoke(cell.Level, count);
        if (_list?.GetKeysPosition(cell.Level) is { } view) view.Preview.UpdateKeysCounter(cell.KeysCurrent + count, withAnimation);
        else cell.KeysCurrent += count;
    }

    private IEnumerable<CellDataLevelPreview> GetCellsFromCurrent() => _previews.SkipWhile(static cell => !cell.IsActiveLevel);
}
