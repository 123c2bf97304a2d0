namespace Twinsight.Game;

/// <summary>The animations that fly over a level's screen: a star for each find, and a medal for each point of the combo.</summary>
public sealed class FlyingStars : Component
{
    private const double StarSeconds = 0.8, TwinSeconds = 0.5, TokenSeconds = 0.6, SparksSeconds = 0.9;

    private static readonly SKColor[] Gold = [new(0xFF, 0xC0, 0x43), new(0xFF, 0xD3, 0x6B), new(0xFF, 0xE9, 0xB0)];

    private static readonly ParticleEffect GoldSparks = ParticleEffects.Burst(Gold);

    private int _activeParticle;

    private FlyingStars() { }

    /// <summary>Whether any star or medal is still flying.</summary>
    public bool HasActiveParticles => _activeParticle > 0;

    public static FlyingStars Put(Node window) => new Node("Flying stars", window).Stretch().Add(new FlyingStars());

    /// <summary>Shows sparks at the middle of a node.</summary>
    public static void Sparkle(Node node)
    {
        var sparks = new Node("Sparks", node);
        sparks.Add(new LayoutItem { Ignored = true });
        sparks.Add(new Particles(GoldSparks));
        Tween.Call(SparksSeconds, sparks.Destroy, sparks);
    }

    /// <summary>Lets a star fly from a find to the status bar. The star of the last find circles over the screen first.</summary>
    /// <param name="count">The number of differences found, including this one.</param>
    /// <param name="from">The position of the tap on the screen.</param>
    /// <param name="twin">The same place on the other picture, from which a second star flies to the same target; null for none.</param>
    public void SetFindObjectsWithParticle(BaseStatusBar statusBar, int count, Vector2 from, Action? onComplete, Vector2? twin = null)
    {
        var (star, picture) = PutStar(from);
        var trail = star.Add(new Particles(ParticleEffects.Trail(Gold)));
        var target = statusBar.GetStarPosition(count - 1);
        _activeParticle++;
        if (twin is { } place) FlyTwinStar(place, target);
        if (count < statusBar.StarsCount) star.PositionTo(target, twin == null ? StarSeconds : TwinSeconds).Ease(Easing.OutCubic).OnEnd(Land);
        else star.Add(new FinalFlyParticleSystemBehaviour()).StartFlyAnimation(target, Land);

        void Land()
        {
            _activeParticle--;
            trail.Stop();
            picture.Node.Active = false;
            Sparkle(star);
            Tween.Call(SparksSeconds, star.Destroy, star).InRealTime();
            statusBar.SetFindObjects(count, useAnimation: true);
            onComplete?.Invoke();
        }
    }

    /// <summary>Lets a medal fly from a find to the combo, in a curve towards the middle of the screen.</summary>
    public void FlyToken(Vector2 from, Node to, double delay, Action onLanding)
    {
        var token = Pictures.Icon(Node, TokenIcons.Of(TokenType.Gold), Measures.Of(36, phone: 26));
        (token.CatchesInput, token.Node.Position, token.Node.Active) = (false, from, false);
        _activeParticle++;
        token.Node.OffsetBy(Node.FromWorld(to.Position) - Node.FromWorld(from), TokenSeconds).Ease(Easing.InQuad).After(delay)
            .OnStart(() =>
            {
                token.Node.Active = true;
                SoundsManager.PlaySound(SoundType.TokenFlight);
            })
            .OnEnd(() =>
            {
                _activeParticle--;
                token.Node.Destroy();
                SoundsManager.PlaySound(SoundType.TokenCounter);
                onLanding();
            });
        float swerve = Node.Height * (0.08f + 0.04f * App.Current.Random.NextSingle()) * (token.Node.Offset.X >= 0 ? -1 : 1);
        token.Node.OffsetBy(new Vector2(swerve, 0), TokenSeconds / 2).After(delay).Loop(LoopKind.ThereAndBack, 2);
    }

    private void FlyTwinStar(Vector2 from, Vector2 target)
    {
        var star = PutStar(from).Star;
        star.Add(new Particles(ParticleEffects.Trail(Gold)));
        star.PositionTo(target, TwinSeconds).Ease(Easing.OutCubic).OnEnd(star.Destroy);
    }

    private (Node Star, Image Picture) PutStar(Vector2 from)
    {
        var star = new Node("Find", Node) { Position = from };
        var picture = Pictures.Icon(star, "star-on", Measures.Of(44, phone: 32));
        picture.CatchesInput = false;
        picture.Node.Scale = Vector2.Zero;
        picture.Node.ScaleTo(1, 0.25).Ease(Easing.OutBack);
        return (star, picture);
    }

    /// <summary>Removes everything that is still flying.</summary>
    public void Clear()
    {
        while (Node.Children.Count > 0) Node.Children[^1].DestroyNow();
        _activeParticle = 0;
    }
}
