namespace Twinsight.Game;

/// <summary>Builds a level's two pictures in the world, where each has a camera that leaves out what only the other shows.</summary>
/// <param name="reader">Has most pictures already; the others are asked for one by one.</param>
public sealed class LevelGenerator(GeneratorSettings settings, PriorityLoadManager priorityLoadManager, LevelReader? reader = null)
{
    private const int TimeOut = 5;

    private readonly Node _parent = new(nameof(LevelGenerator));
    private readonly List<(Slot Slot, Texture? Picture)> _pieces = [];
    private int _awaited;
    private Exception? _exception;
    private TaskCompletionSource? _end;

    /// <summary>How many pieces the layout has.</summary>
    public int CountAllImages => _pieces.Count;

    public int CountBgImages => _pieces.Count(static piece => piece.Slot.layer == Layers.BG);

    /// <summary>Reads all pictures, which takes a frame or more.</summary>
    /// <exception cref="DamagedLevelException">The layout is none that the game could show (thrown at once), or a picture can't be read.</exception>
    public Task ManualInitialize(Level actual, PsdLevel actualPsd)
    {
        var slots = actualPsd.skins.slots;
        foreach (var slot in slots) Check(actual, slot);
        foreach (string layer in Layers.GetAllLayers)
            foreach (var slot in slots)
                if (slot.layer == layer) _pieces.Add((slot, null));
        int differences = slots.Count(IsDifference);
        if (CountBgImages != 1 || differences == 0)
            throw new DamagedLevelException(
                $"The level '{actual.ContentUrl}' has {CountBgImages} backgrounds and {differences} differences; it needs one, and some.");
        if (actualPsd.scale is not (>= 0.01f and <= 100))
            throw new DamagedLevelException($"The level '{actual.ContentUrl}' has pictures of {actualPsd.scale} pixels to a unit, which nobody could see.");
        var end = _end = new TaskCompletionSource();
        _awaited = _pieces.Count;
        for (int i = 0; i < _pieces.Count; i++) Request(actual, i, actualPsd.scale * GeneratorSettings.PixelsPerUnit);
        return end.Task;
    }

    /// <summary>Puts all pictures into the world, in the order of the layout: it decides what is drawn over what, and what a tap finds first.</summary>
    /// <returns>What can be tapped: picture B's differences, then picture A's.</returns>
    public IReadOnlyList<Sprite> Place()
    {
        var clickable = new List<Sprite>();
        int countB = 0;
        foreach (var (slot, picture) in _pieces)
        {
            var sprite = settings.CreateSprite(slot, picture, _parent);
            if (!IsDifference(slot)) continue;
            sprite.Node.Add(new HitBox { Size = TappedSize(slot) / GeneratorSettings.PixelsPerUnit });
            clickable.Insert(slot.layer == Layers.BMiddle ? countB++ : clickable.Count, sprite);
        }
        return clickable;
    }

    /// <summary>Takes the pictures away. What still comes is thrown away, and whoever awaits it waits for ever.</summary>
    public void StopGenerateProcessing()
    {
        _end = null;
        foreach (var (_, picture) in _pieces) picture?.Dispose();
        _pieces.Clear();
        _parent.Destroy();
    }

    /// <summary>Layouts come from a server: no name may reach any file but the level's pictures, and every difference can be tapped.</summary>
    private void Check(Level level, Slot slot)
    {
        if (!Layers.GetAllLayers.Contains(slot.layer))
            throw new DamagedLevelException($"'{slot.name}' of the level '{level.ContentUrl}' is on a layer '{slot.layer}', which does not exist.");
        if (Files.Resolve("images", slot.name) == null)
            throw new DamagedLevelException($"The picture '{slot.name}' of the level '{level.ContentUrl}' would lie outside of its folder; it is not read.");
        var place = new Vector2(slot.x, Math.Abs(slot.y));
        if (IsDifference(slot) && !IsSeen(place, TappedSize(slot) / 2))
            throw new DamagedLevelException($"The difference '{slot.name}' of the level '{level.ContentUrl}' lies at {place}, where nobody could find it.");
    }

    private static bool IsDifference(Slot slot) => slot.layer is Layers.AMiddle or Layers.BMiddle;

    // Its middle may lie beside the canvas: the rest can be tapped.
    private bool IsSeen(Vector2 place, Vector2 half) =>
        place.X > -half.X && place.Y > -half.Y && place.X < settings.Size.X + half.X && place.Y < settings.Size.Y + half.Y;

    // Small things are tapped on some of what is around them too.
    private static Vector2 TappedSize(Slot slot) => Vector2.Max(new Vector2(GeneratorSettings.PixelsPerUnit), new Vector2(slot.width, slot.height));

    private void Request(Level level, int index, float pixelsPerUnit)
    {
        var slot = _pieces[index].Slot;
        var app = App.Current;
        if (reader?.TakePicture(slot) is { } ready)
        {
            app.MainThread.Post(() => OnLoadComplete(index, ready, null));
            return;
        }
        var uid = new Uid(slot.name, level.ContentUrl, slot.layer == Layers.BG ? DataTypes.LevelBgImage : DataTypes.LevelImage);
        priorityLoadManager.AddForce(uid, false, null, null,
            // Large pictures take a while to unpack, and the loading screen moves.
            (_, answer) => app.Workers.Run(() =>
            {
                Texture? picture = null;
                Exception? failure = null;
                try
                {
                    picture = Texture.Decode(answer.Body, pixelsPerUnit);
                }
                catch (InvalidDataException e)
                {
                    failure = new InvalidDataException($"The picture '{slot.name}' of the level '{level.ContentUrl}' can't be shown: {e.Message}", e);
                }
                app.MainThread.Post(() => OnLoadComplete(index, picture, failure));
            }),
            (_, exception) => OnLoadComplete(index, null, exception), DownloadSource.LocalDataLumenWebRequest, TimeOut);
    }

    private void OnLoadComplete(int index, Texture? picture, Exception? failure)
    {
        if (_end == null)
        {
            picture?.Dispose();
            return;
        }
        _pieces[index] = (_pieces[index].Slot, picture);
        _exception ??= failure;
        if (--_awaited > 0) return;
        if (_exception != null) _end.SetException(new DamagedLevelException(_exception.Message, _exception));
        else _end.SetResult();
    }
}
