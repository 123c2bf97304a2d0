namespace Twinsight.Game;

/// <summary>The base class of errands: short scenes in which an animal brings a reward. Each defines its pictures and timed animations.</summary>
/// <remarks>
/// The scene is 580 × 370 units. The origin is in the middle of the ground, 80 units above the lower edge, and y points up.
/// <see cref="CreateScene"/> adds the pictures from back to front, schedules animations with <see cref="At"/>, and ends with <see cref="Give"/>.
/// </remarks>
public abstract class Errand
{
    public const float Width = 580, Height = 370;

    private const float Ground = 80;
    private const double FlySeconds = 0.38, HoldSeconds = 0.36;

    private const string PictureEnding = ".webp";

    // Must match the resolution used by the command that paints the pictures.
    private const float PixelsPerUnit = 3;

    // In the dark theme the backgrounds show an evening, so the animals are tinted to match.
    private static readonly SKColor EveningTint = new(0xC4, 0xC6, 0xF2);

    private readonly Dictionary<string, Texture> _pictures = [];

    // Set by Start before CreateScene is called.
    private Sequence _animation = null!;
    private Node _picture = null!, _world = null!, _rewardLayer = null!;
    private ErrandLight _light = null!;
    private string _rewardIcon = "";

    /// <summary>The parent of everything that stands on the ground.</summary>
    protected Node World => _world;

    /// <summary>Creates the scene and returns its animation, which starts in the next frame.</summary>
    /// <param name="picture">A node of the scene's size that clips its contents.</param>
    /// <param name="over">A node at the same position that doesn't clip. The reward is presented in it.</param>
    /// <param name="wanted">The name of the reward's icon.</param>
    public Sequence Start(Node picture, Node over, string wanted)
    {
        (_picture, _rewardLayer, _rewardIcon, _animation) = (picture, over, wanted, new Sequence(picture));
        _animation.InRealTime();
        CreateScene();
        return _animation;
    }

    protected abstract void CreateScene();

    /// <summary>Adds the background picture, which shows an evening in the dark theme.</summary>
    protected void PutBackground(string name)
    {
        PutScenery(name, "", ".jpg");
        _light = new Node("Light", _picture) { Active = false }.Stretch().Add(new ErrandLight());
        _world = new Node("World", _picture) { Anchor = new Vector2(0.5f, Ground / Height) };
    }

    /// <summary>Adds the picture of the foreground, which hides everything below the ground.</summary>
    protected Node PutForeground(string name) => PutScenery(name, "-front");

    /// <summary>Adds a soft shadow on the ground that follows a node.</summary>
    protected void PutShadow(Node thing, float width, float x = 0, float y = 0)
    {
        var shadow = Put(_world, "shadow", 0, y);
        shadow.ToBack();
        shadow.Add(new ErrandShadow(thing, x, width / shadow.Width));
    }

    /// <summary>Adds a node around which its children move, rotate and scale together.</summary>
    protected static Node PutJoint(Node parent, float x = 0, float y = 0, float scale = 1) =>
        new("Joint", parent) { Offset = new Vector2(x, y), Scale = new Vector2(scale) };

    /// <summary>Adds a joint whose children are mirrored horizontally.</summary>
    protected static Node PutMirroredJoint(Node parent, float x = 0, float y = 0, float scale = 1) =>
        new("Mirrored", parent) { Offset = new Vector2(x, y), Scale = new Vector2(-scale, scale) };

    /// <summary>Adds a picture with its pivot in the centre.</summary>
    protected Node Put(Node parent, string name, float x = 0, float y = 0)
    {
        var picture = Load(name);
        var part = new Node(name, parent) { Size = picture.Size / PixelsPerUnit, Offset = new Vector2(x, y) };
        part.Add(new Image(picture) { CatchesInput = false }).Themed(static image => image.Color = Tones.IsDark ? EveningTint : SKColors.White);
        return part;
    }

    /// <summary>Adds a picture with its pivot in the middle of the lower edge.</summary>
    protected Node PutStanding(Node parent, string name, float x = 0, float y = 0)
    {
        var part = Put(parent, name, x, y);
        part.Pivot = new Vector2(0.5f, 0);
        return part;
    }

    private protected ErrandEye PutEye(Node head, float x, float y) => new(Put(head, "eye", x, y), Put(head, "lid", x, y));

    /// <summary>Closes the eyes for a moment.</summary>
    private protected void Blink(double second, params ErrandEye[] eyes)
    {
        foreach (var eye in eyes)
        {
            At(second, eye.Close);
            At(second + 0.1, eye.Open);
        }
    }

    /// <summary>Adds the reward: its picture for errands, or its icon if there is no such picture.</summary>
    protected Node PutReward(Node parent, float x, float y, float size)
    {
        var image = PutIcon(parent, _rewardIcon, x, y, size);
        if (Find(_rewardIcon) is { } painted) image.Picture = painted;
        return image.Node;
    }

    /// <summary>Adds an icon that is not mirrored in right-to-left languages, like everything in the scene.</summary>
    protected static Image PutIcon(Node parent, string name, float x, float y, float size) =>
        new Node(name, parent) { Size = new Vector2(size), Offset = new Vector2(x, y) }.Add(new Image(Icons.Get(name)) { Fit = PictureFit.Inside });

    protected void At(double second, Tween tween) => _animation.Insert(second, tween);

    protected void At(double second, Action action) => _animation.Call(second, action);

    protected void Sound(double second, string name) => At(second, () => PlaybackController.PlaySound(name));

    /// <summary>Squashes or stretches a node and lets it swing back to its normal shape.</summary>
    /// <param name="much">How much wider and lower the node becomes, as a fraction; below 0 for narrower and higher.</param>
    protected void Squash(double second, Node thing, float much, double seconds = 0.45) =>
        At(second, thing.PunchScale(new Vector2(much, -much), seconds, 9, 0.7f));

    /// <summary>Moves a node along an arc.</summary>
    /// <param name="high">The y position of the highest point.</param>
    protected void Throw(double second, Node thing, Vector2 to, float high, double seconds)
    {
        At(second, thing.OffsetXTo(to.X, seconds).Ease(Easing.Linear));
        At(second, thing.OffsetYTo(high, seconds * 0.45).Ease(Easing.OutQuad));
        At(second + seconds * 0.45, thing.OffsetYTo(to.Y, seconds * 0.55).Ease(Easing.InQuad));
    }

    /// <summary>Lets small pictures fly up on both sides of a point and fall down again.</summary>
    protected void Spray(double second, string name, float x, float y, int count = 6, float wide = 90, float high = 70)
    {
        for (int i = 0; i < count; i++)
        {
            // Each piece differs, but without random numbers, so that the scene always looks the same.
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

    /// <summary>Moves the reward out of the scene and presents it to the player. This has to be the last step.</summary>
    /// <param name="x">The position at which the reward is presented, preferably above the animal or beside it.</param>
    protected void Give(double second, Node thing, float x, float y, float size = 150)
    {
        var to = _light.Middle = new Vector2(x, y + Ground - Height / 2);
        At(second, () => thing.MoveTo(_rewardLayer));
        At(second, thing.OffsetTo(to, FlySeconds).Ease(Easing.OutBackBy(1.1f)));
        At(second, thing.ScaleTo(size / thing.Width, FlySeconds).Ease(Easing.OutBack));
        At(second, thing.RotationTo(0, FlySeconds));
        At(second + 0.14, () => _light.Node.Active = true);
        Sound(second + 0.1, nameof(SoundType.GetTip));
        At(second + FlySeconds, thing.PunchRotation(5, HoldSeconds, 6));
    }

    // The picture has the width of the scene and is aligned to its lower edge.
    private Node PutScenery(string name, string layer, string ending = PictureEnding)
    {
        var size = Now().Size;
        var place = new Node(name + layer, _picture).Stretch().Inset(Edge.Bottom, 0, Width * size.Y / size.X);
        place.Add(new Image { CatchesInput = false }).Themed(image => image.Picture = Now());
        return place;

        Texture Now() => Load($"{name}-{(Tones.IsDark ? "evening" : "day")}{layer}", ending);
    }

    private Texture Load(string name, string ending = PictureEnding) =>
        Find(name, ending) ?? throw new FileNotFoundException($"The errands have no picture '{name}'.");

    // The picture is decoded in the background while the card moves in. It isn't disposed, because the decoding may still be running.
    private Texture? Find(string name, string ending = PictureEnding)
    {
        if (_pictures.TryGetValue(name, out var known)) return known;
        if (App.Current.Resources.Load<byte[]>("drawings/errands/" + name + ending) is not { } file) return null;
        var picture = _pictures[name] = Texture.DecodeWhenDrawn(file);
        App.Current.Workers.Run(picture.CreateMipmaps);
        return picture;
    }
}

/// <summary>An animal's eye, shown either open or closed.</summary>
internal sealed class ErrandEye
{
    private readonly Node _open, _lid;

    /// <param name="open">The picture of the open eye.</param>
    /// <param name="lid">The picture of the closed eye.</param>
    public ErrandEye(Node open, Node lid)
    {
        (_open, _lid) = (open, lid);
        Open();
    }

    /// <summary>The part that moves when the animal looks around.</summary>
    public Node Pupil => _open;

    public void Open() => (_open.Active, _lid.Active) = (true, false);

    /// <summary>Closes the eye, for sleeping or blinking.</summary>
    public void Close() => Shut(0);

    /// <summary>Closes the eye with a happy expression.</summary>
    public void Smile() => Shut(180);

    private void Shut(float turn) => (_open.Active, _lid.Active, _lid.Rotation) = (false, true, turn);
}
