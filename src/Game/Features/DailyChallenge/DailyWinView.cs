using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The base view of the win windows in the daily challenge. Shows a step for each level of the day, and a star that fills up.</summary>
public abstract class DailyWinView : WinWindowViewBase
{
    private const float StarSize = 92, OtherWidth = 700;

    private readonly Print[] _others;
    private readonly WinSteps _steps;

    protected DailyWinView(Node window, WinFeatures features, Words next) : base(window, features)
    {
        _others = Page.PutSidePictures();
        _steps = WinSteps.Put(Page.Bar);
        Star = FillingStar.Put(_steps.Prize, StarSize * WinPage.Scale);
        SetComboProgressActive(false);
        ContinueButton = Buttons.Primary(Page.Buttons, next, "chevron-right", WinPage.MainButton)
            .In(DailyThemeColorKey.win_screen_button_image_color, ink: DailyThemeColorKey.win_screen_button_text_color);
        Page.Title.Node.GetOrAdd<Headline>().Colors = Headline.Gold.In(DailyThemeColorKey.win_screen_title_text_color);
        Page.Node.GetBelow<Rays>()?.WithColor(DailyThemeColorKey.win_screen_rays_color);
        ContinueButton.Node.Name = "Next";
    }

    public FillingStar Star { get; }

    public SimpleButton ContinueButton { get; }

    protected override bool IsMoving => base.IsMoving || _steps.IsMoving;

    /// <summary>Returns the text of a date, such as "15 May".</summary>
    public static Words GetDateText(DateTime day) => Words.Format($"month_{day.Month:00}_day", day.Day);

    /// <summary>Animates the step of the level that was just won. After the last level the star is full and shines.</summary>
    /// <param name="won">The number of levels won on that day, including the last one.</param>
    public void SetDcProgress(int won, int all) =>
        _steps.Show(all, won - 1, won, value => Star.Fill = value / all, won == all ? Shine : null);

    /// <summary>Shows sparks flying off the star.</summary>
    public void Shine()
    {
        // Insert the sparks behind the star.
        var place = new Node("Sparks", Star.Node.Parent) { Index = Star.Node.Index, Scale = new Vector2(1.8f) };
        place.LocalPosition = Star.Node.LocalPosition;
        var sparks = place.Add(new Particles(ParticleEffects.Burst(Tones.Honey, Tones.HoneyLight, Tones.HoneyLip)));
        Tween.Call(1, sparks.Node.Destroy, sparks);
        Star.Node.Scale = new Vector2(1.18f);
        Star.Node.ScaleTo(1, 0.5).Ease(Easing.OutBack);
    }

    /// <summary>Shows the other levels of the day behind the picture of the last one. Takes the paths of the levels' archives.</summary>
    public void ShowOthers(IReadOnlyList<string> archives)
    {
        for (int i = 0; i < Math.Min(archives.Count, _others.Length); i++) Read(archives[i], _others[i]);
    }

    public void ShowOther(int index, Texture picture)
    {
        // There may be more pictures than places.
        if (index >= _others.Length)
        {
            picture.Dispose();
            return;
        }
        var other = _others[index];
        other.Image.Picture = picture;
        other.Node.Active = true;
        other.Node.GetOrAdd<Group>().Alpha = 0;
        other.Node.GetOrAdd<Group>().AlphaTo(1, 0.4);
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
            // The file may have been deleted. Leave out the picture then.
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                return;
            }
            app.MainThread.Post(() =>
            {
                if (IsDestroyed) picture.Dispose();
                else ShowOther(Array.IndexOf(_others, other), picture);
            });
        });
    }
}
