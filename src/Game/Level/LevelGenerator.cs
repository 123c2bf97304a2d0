namespace Twinsight.Game;

/// <summary>Creates the sprites of a level's two pictures from its layout.</summary>
/// <param name="reader">Supplies the pictures that were read together with the level; the others are loaded one by one.</param>
public sealed class LevelGenerator(GeneratorSettings settings, PriorityLoadManager downloadQueue, LevelReader? reader = null)
{
    private const int TimeOut = 5;

    private readonly Node _parent = new(nameof(LevelGenerator));
    private readonly List<(Slot Slot, Texture? Picture)> _pieces = [];
    private int _pendingCount;
    private Exception? _exception;
    private TaskCompletionSource? _completion;

    /// <summary>The number of pictures in the layout, including the background.</summary>
    public int CountAllImages => _pieces.Count;

    public int CountBgImages => _pieces.Count(static piece => piece.Slot.layer == Layers.BG);

    /// <summary>Loads all pictures of the level, which takes at least one frame.</summary>
    /// <exception cref="DamagedLevelException">The layout is invalid (thrown at once), or a picture can't be read (thrown by the task).</exception>
    public Task ManualInitialize(Level actual, PsdLevel actualPsd)
    {
        var slots = actualPsd.skins.slots;
        foreach (var slot in slots) ValidateSlot(actual, slot);
        foreach (string layer in Layers.GetAllLayers)
            foreach (var slot in slots)
                if (slot.layer == layer) _pieces.Add((slot, null));
        int differences = slots.Count(IsDifference);
        if (CountBgImages != 1 || differences == 0)
            throw new DamagedLevelException(
                $"The level '{actual.ContentUrl}' has {CountBgImages} backgrounds and {differences} differences; it needs one background and at least one difference.");
        if (actualPsd.scale is not (>= 0.01f and <= 100))
            throw new DamagedLevelException($"The level '{actual.ContentUrl}' has pictures with {actualPsd.scale} pixels per unit, so they would be invisible.");
        var end = _completion = new TaskCompletionSource();
        _pendingCount = _pieces.Count;
        for (int i = 0; i < _pieces.Count; i++) Request(actual, i, actualPsd.scale * GeneratorSettings.PixelsPerUnit);
        return end.Task;
    }

    /// <summary>Creates the sprites in the order of the layout, which decides what is drawn in front and which difference a tap finds first.</summary>
    /// <returns>The differences that can be tapped: those of picture B, then those of picture A.</returns>
    public IReadOnlyList<Sprite> CreateSprites()
    {
        var clickable = new List<Sprite>();
        int countB = 0;
        foreach (var (slot, picture) in _pieces)
        {
            var sprite = settings.CreateSprite(slot, picture, _parent);
            if (!IsDifference(slot)) continue;
            sprite.Node.Add(new HitBox { Size = GetTapSize(slot) / GeneratorSettings.PixelsPerUnit });
            clickable.Insert(slot.layer == Layers.BMiddle ? countB++ : clickable.Count, sprite);
        }
        return clickable;
    }

    /// <summary>Removes the pictures and ignores those still loading. A task of <see cref="ManualInitialize"/> that is still running never completes.</summary>
    public void StopGenerateProcessing()
    {
        _completion = null;
        foreach (var (_, picture) in _pieces) picture?.Dispose();
        _pieces.Clear();
        _parent.Destroy();
    }

    /// <summary>Layouts come from a server: a name must not lead to a file outside the level's pictures, and every difference must be tappable.</summary>
    private void ValidateSlot(Level level, Slot slot)
    {
        if (!Layers.GetAllLayers.Contains(slot.layer))
            throw new DamagedLevelException($"'{slot.name}' of the level '{level.ContentUrl}' is on a layer '{slot.layer}', which does not exist.");
        if (Files.Resolve("images", slot.name) == null)
            throw new DamagedLevelException($"The picture '{slot.name}' of the level '{level.ContentUrl}' has a path outside the level's folder; it is not read.");
        var place = new Vector2(slot.x, Math.Abs(slot.y));
        if (IsDifference(slot) && !IsVisible(place, GetTapSize(slot) / 2))
            throw new DamagedLevelException($"The difference '{slot.name}' of the level '{level.ContentUrl}' is at {place}, outside the visible area.");
    }

    private static bool IsDifference(Slot slot) => slot.layer is Layers.AMiddle or Layers.BMiddle;

    // The middle of a difference may lie outside the canvas, as long as a part of it can be tapped.
    private bool IsVisible(Vector2 place, Vector2 half) =>
        place.X > -half.X && place.Y > -half.Y && place.X < settings.Size.X + half.X && place.Y < settings.Size.Y + half.Y;

    // Small differences get a larger area for taps.
    private static Vector2 GetTapSize(Slot slot) => Vector2.Max(new Vector2(GeneratorSettings.PixelsPerUnit), new Vector2(slot.width, slot.height));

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
        downloadQueue.AddForce(uid, false, null, null,
            // Decoding large pictures takes a while and would interrupt the animation of the loading screen.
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
        if (_completion == null)
        {
            picture?.Dispose();
            return;
        }
        _pieces[index] = (_pieces[index].Slot, picture);
        _exception ??= failure;
        if (--_pendingCount > 0) return;
        if (_exception != null) _completion.SetException(new DamagedLevelException(_exception.Message, _exception));
        else _completion.SetResult();
    }
}
