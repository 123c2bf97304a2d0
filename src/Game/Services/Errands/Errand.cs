namespace Twinsight.Game;

/// <summary>A little scene in which an animal brings what the player has asked for: who stands where, and what happens at which second.</summary>
/// <remarks>
/// Its picture is 580 × 370. (0, 0) is in the middle of the ground, which is 80 above the lower edge; y goes up. Whoever tells one
/// sets the things up in their order from back to front, then says what moves <see cref="At"/> which second, and ends with <see cref="Give"/>.
/// </remarks>
public abstract class Errand
{
    public const float Width = 580, Height = 370;

    private const float Ground = 80;
    private const double FlySeconds = 0.38, HoldSeconds = 0.36;

    private const string PictureEnding = ".webp";

    // The command that paints them has the same number.
    private const float PixelsPerUnit = 3;

    // The places have an evening of their own; who is there stands in its light.
    private static readonly SKColor Evening = new(0xC4, 0xC6, 0xF2);

    private readonly Dictionary<string, Texture> _pictures = [];

    // Set by Begin, before anything is told.
    private Sequence _play = null!;
    private Node _picture = null!, _world = null!, _over = null!;
    private ErrandLight _light = null!;
    private string _wanted = "";

    /// <summary>Everything that stands on the ground.</summary>
    protected Node World => _world;

    /// <summary>Sets the scene up; it begins with the next frame.</summary>
    /// <param name="picture">Has the scene's size, and cuts off what leaves it.</param>
    /// <param name="over">The same place without an edge: there the player is given the thing.</param>
    /// <param name="wanted">The icon of what is brought.</param>
    public Sequence Begin(Node picture, Node over, string wanted)
    {
        (_picture, _over, _wanted, _play) = (picture, over, wanted, new Sequence(picture));
        _play.InRealTime();
        Tell();
        return _play;
    }

    protected abstract void Tell();

    /// <summary>Puts the place behind the animals. In the dark theme it is evening there.</summary>
    protected void Behind(string name)
    {
        PutPlace(name, "", ".jpg");
        _light = new Node("Light", _picture) { Active = false }.Stretch().Add(new ErrandLight());
        _world = new Node("World", _picture) { Anchor = new Vector2(0.5f, Ground / Height) };
    }

    /// <summary>Puts the ground's front, which hides what is below it.</summary>
    protected Node Before(string name) => PutPlace(name, "-front");

    /// <summary>Puts the soft shadow that somebody has on the ground, wherever he goes.</summary>
    protected void Shade(Node thing, float width, float x = 0, float y = 0)
    {
        var shadow = Put(_world, "shadow", 0, y);
        shadow.ToBack();
        shadow.Add(new ErrandShadow(thing, x, width / shadow.Width));
    }

    /// <summary>A point that moves, turns and grows with all that hangs on it.</summary>
    protected static Node Joint(Node parent, float x = 0, float y = 0, float scale = 1) =>
        new("Joint", parent) { Offset = new Vector2(x, y), Scale = new Vector2(scale) };

    /// <summary>The same on the other side.</summary>
    protected static Node Mirrored(Node parent, float x = 0, float y = 0, float scale = 1) =>
        new("Mirrored", parent) { Offset = new Vector2(x, y), Scale = new Vector2(-scale, scale) };

    /// <summary>Puts a drawing that turns around its middle.</summary>
    protected Node Put(Node parent, string name, float x = 0, float y = 0)
    {
        var picture = Load(name);
        var part = new Node(name, parent) { Size = picture.Size / PixelsPerUnit, Offset = new Vector2(x, y) };
        part.Add(new Image(picture) { CatchesInput = false }).Themed(static image => image.Color = Tones.IsDark ? Evening : SKColors.White);
        return part;
    }

    /// <summary>Puts a drawing that stands on the middle of its lower edge.</summary>
    protected Node Stand(Node parent, string name, float x = 0, float y = 0)
    {
        var part = Put(parent, name, x, y);
        part.Pivot = new Vector2(0.5f, 0);
        return part;
    }

    private protected ErrandEye PutEye(Node head, float x, float y) => new(Put(head, "eye", x, y), Put(head, "lid", x, y));

    /// <summary>Both eyes close for a moment.</summary>
    private protected void Blink(double second, params ErrandEye[] eyes)
    {
        foreach (var eye in eyes)
        {
            At(second, eye.Close);
            At(second + 0.1, eye.Open);
        }
    }

    /// <summary>Puts what the player has asked for; the icon, where nobody has drawn it for the errands.</summary>
    protected Node PutWanted(Node parent, float x, float y, float size)
    {
        var image = PutIcon(parent, _wanted, x, y, size);
        if (Find(_wanted) is { } painted) image.Picture = painted;
        return image.Node;
    }

    /// <summary>Puts an icon, which like all in the picture is never mirrored.</summary>
    protected static Image PutIcon(Node parent, string name, float x, float y, float size) =>
        new Node(name, parent) { Size = new Vector2(size), Offset = new Vector2(x, y) }.Add(new Image(Icons.Get(name)) { Fit = PictureFit.Inside });

    protected void At(double second, Tween tween) => _play.Insert(second, tween);

    protected void At(double second, Action action) => _play.Call(second, action);

    protected void Sound(double second, string name) => At(second, () => PlaybackController.PlaySound(name));

    /// <summary>Lets a thing grow wide and flat, or narrow and high, and swing back to its form.</summary>
    /// <param name="much">How much wider, and as much lower; below 0 the other way round.</param>
    protected void Squash(double second, Node thing, float much, double seconds = 0.45) =>
        At(second, thing.PunchScale(new Vector2(much, -much), seconds, 9, 0.7f));

    /// <summary>Lets a thing fly in an arc.</summary>
    /// <param name="high">Where it turns.</param>
    protected void Throw(double second, Node thing, Vector2 to, float high, double seconds)
    {
        At(second, thing.OffsetXTo(to.X, seconds).Ease(Easing.Linear));
        At(second, thing.OffsetYTo(high, seconds * 0.45).Ease(Easing.OutQuad));
        At(second + seconds * 0.45, thing.OffsetYTo(to.Y, seconds * 0.55).Ease(Easing.InQuad));
    }

    /// <summary>Lets small things spring up on both sides of a place, and fall back.</summary>
    protected void Spray(double second, string name, float x, float y, int count = 6, float wide = 90, float high = 70)
    {
        for (int i = 0; i < count; i++)
        {
            // They differ, but are the same each time.
            float side = (i + 0.5f) / count * 2 - 1, way = side + MathF.Sign(side), far = 0.7f + 0.3f * MathF.Sin(i * 2.4f);
            var bit = Put(_world, name, x + way * wide / 4, y);
            (bit.Scale, bit.Active) = (new Vector2(0.8f + 0.5f * far), false);
            double from = second + 0.012 * i;
            At(from, () => bit.Active = true);
            Throw(from, bit, new Vector2(x + way * wide / 2, y - 30), y + high * far * (1.1f - 0.5f * side * side), 0.45);
            At(from, bit.RotationBy(side * 300, 0.45));
            At(from + 0.46, () => bit.Active = false);
        }
    }

    /// <summary>The thing leaves the picture and is the player's. The scene ends with it.</summary>
    /// <param name="x">Where it shines, best above the animal or beside it.</param>
    protected void Give(double second, Node thing, float x, float y, float size = 150)
    {
        var to = _light.Middle = new Vector2(x, y + Ground - Height / 2);
        At(second, () => thing.MoveTo(_over));
        At(second, thing.OffsetTo(to, FlySeconds).Ease(Easing.OutBackBy(1.1f)));
        At(second, thing.ScaleTo(size / thing.Width, FlySeconds).Ease(Easing.OutBack));
        At(second, thing.RotationTo(0, FlySeconds));
        At(second + 0.14, () => _light.Node.Active = true);
        Sound(second + 0.1, nameof(SoundType.GetTip));
        At(second + FlySeconds, thing.PunchRotation(5, HoldSeconds, 6));
    }

    // As wide as the picture, and on its lower edge.
    private Node PutPlace(string name, string layer, string ending = PictureEnding)
    {
        var size = Now().Size;
        var place = new Node(name + layer, _picture).Stretch().Inset(Edge.Bottom, 0, Width * size.Y / size.X);
        place.Add(new Image { CatchesInput = false }).Themed(image => image.Picture = Now());
        return place;

        Texture Now() => Load($"{name}-{(Tones.IsDark ? "evening" : "day")}{layer}", ending);
    }

    private Texture Load(string name, string ending = PictureEnding) =>
        Find(name, ending) ?? throw new FileNotFoundException($"The errands have no picture '{name}'.");

    // Its pixels are made beside the game, while the card is still on its way. So nobody disposes it: that may still be going on.
    private Texture? Find(string name, string ending = PictureEnding)
    {
        if (_pictures.TryGetValue(name, out var known)) return known;
        if (App.Current.Resources.Load<byte[]>("drawings/errands/" + name + ending) is not { } file) return null;
        var picture = _pictures[name] = Texture.DecodeWhenDrawn(file);
        App.Current.Workers.Run(picture.PrepareSmaller);
        return picture;
    }
}

/// <summary>One of an animal's eyes.</summary>
internal sealed class ErrandEye
{
    private readonly Node _open, _lid;

    /// <param name="open">Its drawing when it is open.</param>
    /// <param name="lid">The same when it is closed.</param>
    public ErrandEye(Node open, Node lid)
    {
        (_open, _lid) = (open, lid);
        Open();
    }

    /// <summary>What looks around.</summary>
    public Node Pupil => _open;

    public void Open() => (_open.Active, _lid.Active) = (true, false);

    /// <summary>Asleep, or for a moment.</summary>
    public void Close() => Shut(0);

    /// <summary>As somebody does who winks, or is pleased.</summary>
    public void Smile() => Shut(180);

    private void Shut(float turn) => (_open.Active, _lid.Active, _lid.Rotation) = (false, true, turn);
}
