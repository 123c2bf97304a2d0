using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>What a player sees of the windows after a day's levels: its star, which fills by a third with each, and its pictures.</summary>
public abstract class DailyWinView : WinWindowViewBase
{
    private const float FillDelay = 0.1f, FillSeconds = 1, OtherWidth = 700;

    private readonly Print[] _others;
    private Action? _afterStar;
    private Tween? _filling;

    protected DailyWinView(Node window, WinFeatures features, Words next) : base(window, features)
    {
        var crown = Page.PutCrown(Measures.Of(176, phone: 104), out _others);
        Star = FillingStar.Put(crown, crown.Width);
        SetComboProgressActive(false);
        ContinueButton = Buttons.Primary(Page.Buttons, next, "chevron-right", ButtonSize.Large);
        ContinueButton.Node.Add(new LayoutItem { MinWidth = MainButtonWidth });
        ContinueButton.Node.Name = "Next";
    }

    public FillingStar Star { get; }

    public SimpleButton ContinueButton { get; }

    protected override bool IsMoving => base.IsMoving || _filling is { IsActive: true };

    /// <summary>Lets the star fill, and shine when it is full.</summary>
    public void FillStar(float from, float to)
    {
        Star.Fill = from;
        _filling = Tween.Value(from, to, FillSeconds, fill => Star.Fill = fill, Star).Ease(Easing.InOutSine).After(FillDelay).OnEnd(() =>
        {
            if (to >= 1) Shine();
            _afterStar?.Invoke();
            _afterStar = null;
        });
    }

    /// <summary>Goes on beside the star that fills; where the page scrolls for that, only when the player has seen it.</summary>
    public void GoOn(Action next)
    {
        if (Node.Width > Node.Height) next();
        else _afterStar = next;
    }

    /// <summary>Lets sparks fly off the star.</summary>
    public void Shine()
    {
        // From behind it.
        var place = new Node("Sparks", Star.Node.Parent) { Index = Star.Node.Index, Scale = new Vector2(1.8f) };
        place.LocalPosition = Star.Node.LocalPosition;
        var sparks = place.Add(new Particles(ParticleEffects.Burst(Tones.Honey, Tones.HoneyLight, Tones.HoneyLip)));
        Tween.Call(1, sparks.Node.Destroy, sparks);
        Star.Node.Scale = new Vector2(1.18f);
        Star.Node.ScaleTo(1, 0.5).Ease(Easing.OutBack);
    }

    /// <summary>Shows the day's other levels, whose archives lie on the disk, behind the picture that was won last.</summary>
    public void ShowOthers(IReadOnlyList<string> archives)
    {
        for (int i = 0; i < Math.Min(archives.Count, _others.Length); i++) Read(archives[i], _others[i]);
    }

    public void ShowOther(int index, Texture picture)
    {
        var other = _others[index];
        other.Image.Picture = picture;
        other.Node.Active = true;
        other.Node.Need<Group>().Alpha = 0;
        other.Node.Need<Group>().AlphaTo(1, 0.4);
    }

    protected override void OnDestroy()
    {
        foreach (var other in _others) (other.Image.Picture as Texture)?.Dispose();
        base.OnDestroy();
    }

    private void Read(string archive, Print other)
    {
        var app = App.Current;
        app.Workers.Run(() =>
        {
            Texture picture;
            try
            {
                picture = LevelPictures.ReadPreview(File.ReadAllBytes(archive), (int)OtherWidth);
            }
            // It may have been cleared away; the picture is then left out.
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                return;
            }
            app.MainThread.Post(() =>
            {
                if (IsDead) picture.Dispose();
                else ShowOther(Array.IndexOf(_others, other), picture);
            });
        });
    }
}
