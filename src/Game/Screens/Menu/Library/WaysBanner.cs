namespace Twinsight.Game;

/// <summary>Leads whoever has won the first stage to the pictures that are put together from pieces: to the next one, and to those that are finished.</summary>
public sealed class WaysInvitation(DefaultProgressManager progress, GameplaySettingsProvider gameplay, PictavoProgressManager pieces) : IMenuWays
{
    public event Action? PlayRequested;

    public event Action? FinishedRequested;

    private bool IsDue => progress.FindActualLevel() is { } next && gameplay.GetStage(next.Index) > 1;

    public IMenuBanner PutBanner(Node place)
    {
        var (banner, finished) = WaysBanner.Put(place);
        return new Banner(this, pieces, place, banner.Button, finished);
    }

    private sealed class Banner(WaysInvitation invitation, PictavoProgressManager pieces, Node place, SimpleButton play, SimpleButton finished) : IMenuBanner
    {
        public bool IsNew => pieces.CompletedLevelsCount == 0;

        public bool IsBegun => pieces.Actual is { } next && pieces.IsBegun(next);

        public void Show()
        {
            (place.Active, finished.Node.Active) = (invitation.IsDue, pieces.Finished.Count > 0);
            play.Say(IsBegun ? "main_button_continue" : "common_play");
        }

        public void Hide() { }

        public void Subscribe()
        {
            play.Subscribe(() => invitation.PlayRequested?.Invoke());
            finished.Subscribe(() => invitation.FinishedRequested?.Invoke());
        }

        public void Unsubscribe() { }
    }
}

/// <summary>Shows a picture of those that are put together from pieces, in quieter colours than what has something new each day.</summary>
public static class WaysBanner
{
    private const float Height = 70, Tilt = 4, ButtonSide = 34;

    private static readonly BannerColors Calm = new(Tone.Surface, Tone.Surface) { Title = Tone.Ink, Button = ButtonColors.Surface };

    public static (MenuBanner Banner, SimpleButton Finished) Put(Node place)
    {
        var banner = MenuBanner.Put(place, Calm, "way_art", Words.Plain(""), "puzzle", "common_play");
        banner.Node.Stretch();
        banner.Chip.Node.Active = false;
        var print = Print.Put(banner.Art, App.Current.Resources.Load<Texture>("drawings/ways/art"), frame: 5).Node;
        (print.Size, print.Rotation) = (new Vector2(banner.Art.Width + 12, Height + 12), Tilt);
        // Beside the one that plays.
        var (finished, body) = Buttons.Begin(banner.Button.Node.Parent!, "Finished", Calm.Button, new Vector2(ButtonSide), 4); // the banner's foot
        body.Icon(body.Node, "grid", ButtonSide / 2);
        HoverTip.Put(finished.Node, "art_finished");
        return (banner, finished);
    }
}
