namespace Twinsight.Framework.UI.Elements;

/// <summary>The animation at every start: the game's logo appears, its name slides in below it, and the logo winks.</summary>
public sealed class Splash : Component
{
    /// <summary>The duration of the animation in seconds.</summary>
    public const double Seconds = 0.7;

    private const double RiseSeconds = 0.3, WinkAfter = 0.35;
    private const float Rise = 24;

    private readonly float _place;

    private Splash(AnimatedLogo logo, Group name) => (Logo, Name, _place) = (logo, name, name.Node.Offset.Y);

    public AnimatedLogo Logo { get; }

    /// <summary>The game's name.</summary>
    public Group Name { get; }

    /// <summary>Adds the logo and the name to the middle of a screen.</summary>
    public static Splash Put(Node screen)
    {
        float size = Measures.Of(420, phone: 250);
        var place = new Node("Splash", screen).Stretch();
        var name = Wordmark.Put(place, size * 0.248f).Node;
        name.Offset = new Vector2(0, -size * 0.36f);
        var logo = new Node("Mark", place).Stretch().Add(new AnimatedLogo { Size = size, Above = size * 0.157f });
        // The logo must not be mirrored in any language.
        logo.Node.Add(new LocalizedRectNode());
        return place.Add(new Splash(logo, name.Add(new Group())));
    }

    public void Play()
    {
        Name.Alpha = 0;
        Name.Node.Offset = new Vector2(0, _place - Rise);
        Name.AlphaTo(1, RiseSeconds);
        Name.Node.OffsetTo(new Vector2(0, _place), RiseSeconds).Ease(Easing.OutCubic);
        Logo.WinkOnce().After(WinkAfter);
    }

    /// <summary>Jumps to the end of the animation.</summary>
    public void SkipAnimation()
    {
        App.Current.Tweens.Stop(Logo);
        App.Current.Tweens.Stop(Name);
        App.Current.Tweens.Stop(Name.Node);
        (Logo.Wink, Name.Alpha, Name.Node.Offset) = (2, 1, new Vector2(0, _place));
    }
}
