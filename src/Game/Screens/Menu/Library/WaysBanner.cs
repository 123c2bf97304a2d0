namespace Twinsight.Game;

/// <summary>Invites who has won the first stage to the pictures that are put together from pieces. It stays: who has been there finds the way again.</summary>
public sealed class WaysInvitation(DefaultProgressManager progress, GameplaySettingsProvider gameplay, PaintpairHelper paintpair) : IMenuWays
{
    public event Action? VisitRequested;

    private bool IsDue => progress.FindActualLevel() is { } next && gameplay.GetStage(next.Index) > 1;

    private bool IsNew => !paintpair.WasPaintpairWelcomePopupShown;

    public IMenuBanner PutBanner(Node place)
    {
        var banner = WaysBanner.Put(place);
        return new Banner(this, place, banner.Button);
    }

    private sealed class Banner(WaysInvitation invitation, Node place, SimpleButton button) : IMenuBanner
    {
        public bool IsNew => invitation.IsNew;

        public void Show() => place.Active = invitation.IsDue;

        public void Hide() { }

        public void Subscribe() => button.Subscribe(() => invitation.VisitRequested?.Invoke());

        public void Unsubscribe() { }
    }
}

/// <summary>Shows a picture of those that are put together from pieces, in quieter colours than what has something new each day.</summary>
public static class WaysBanner
{
    private const float Height = 70, Tilt = 4;

    private static readonly BannerColors Calm = new(Tone.Surface, Tone.Surface) { Title = Tone.Ink, Button = ButtonColors.Surface };

    public static MenuBanner Put(Node place)
    {
        var banner = MenuBanner.Put(place, Calm, "way_art", Words.Plain(""), "puzzle", "way_look");
        banner.Node.Stretch();
        banner.Chip.Node.Active = false;
        var print = Print.Put(banner.Art, App.Current.Resources.Load<Texture>("drawings/ways/art"), frame: 5).Node;
        (print.Size, print.Rotation) = (new Vector2(banner.Art.Width + 12, Height + 12), Tilt);
        return banner;
    }
}
