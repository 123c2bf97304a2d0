using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>Leads to the next of the pictures that are put together from pieces.</summary>
public sealed class WaysInvitation(PictavoProgressManager pieces, UidResolver files) : IMenuWays
{
    public event Action? PlayRequested;

    public IMenuBanner PutBanner(Node place) => new Banner(this, pieces, files, WaysBanner.Put(place));

    private sealed class Banner(WaysInvitation invitation, PictavoProgressManager pieces, UidResolver files, WaysBanner view) : IMenuBanner
    {
        private Level? Begun => pieces.Actual is { } next && pieces.IsBegun(next) ? next : null;

        public void Show()
        {
            var begun = Begun;
            view.Play.Say(begun != null ? "main_button_continue" : "common_play");
            if (begun != null && pieces.FindData(begun)?.MatchedPiecesIds is { } placed)
                view.ShowBegun(files.GetPath(DownloadLevelController.UidOf(begun), DownloadSource.LocalData), [.. placed]);
        }

        public void Hide() { }

        public void Subscribe() => view.Play.Subscribe(() => invitation.PlayRequested?.Invoke());

        public void Unsubscribe() { }
    }
}

/// <summary>Shows a picture of those that are put together from pieces, in quieter colours than what has something new each day.</summary>
public sealed class WaysBanner : Component
{
    private const float Height = 70, Tilt = 4, Rim = 12;
    private const double FadeSeconds = 0.15;

    // Enough for a print that is shown larger, on a fine screen.
    private const int PixelWidth = 240;

    private static readonly BannerColors Calm = new(Tone.Surface, Tone.Surface) { Title = Tone.Ink, Button = ButtonColors.Surface };

    // The menu is built anew after each level, and most often nothing has been placed meanwhile.
    private static readonly PerApp<BegunPrint> Last = new();

    private readonly Print _print;

    private WaysBanner(Print print, SimpleButton play) => (_print, Play) = (print, play);

    /// <summary>Leads to the next picture.</summary>
    public SimpleButton Play { get; }

    public static WaysBanner Put(Node place)
    {
        var banner = MenuBanner.Put(place, Calm, "way_art", Words.Plain(""), "puzzle", "common_play");
        banner.Node.Stretch();
        banner.Chip.Node.Active = false;
        var print = Print.Put(banner.Art, App.Current.Resources.Load<Texture>("drawings/ways/art"), frame: 5);
        (print.Node.Size, print.Node.Rotation) = (new Vector2(banner.Art.Width + Rim, Height + Rim), Tilt);
        return banner.Node.Add(new WaysBanner(print, banner.Button));
    }

    /// <summary>Shows the picture in which the player is, as soon as it is painted.</summary>
    /// <param name="file">The picture's file on the disk.</param>
    /// <param name="placed">The ids of the pieces that lie in their places.</param>
    public void ShowBegun(string file, IReadOnlyCollection<string> placed)
    {
        if (Last.Value is { } last && last.File == file && last.Placed == placed.Count) Show(last.Picture);
        else _ = Paint(file, placed);
    }

    private async Task Paint(string file, IReadOnlyCollection<string> placed)
    {
        // Until then the place is empty, since another picture would only be taken for it.
        var print = _print.Node.Need<Group>();
        print.Alpha = 0;
        try
        {
            if (await App.Current.Workers.Ask(() => BegunPicture.Paint(file, placed, PixelWidth)) is not { } picture) return;
            Last.Value = new BegunPrint(file, placed.Count, picture);
            if (!IsDead) Show(picture);
        }
        catch (Exception e)
        {
            // It may have been cleared away, or is damaged; whoever plays it will be told.
            Log.Warn($"The menu does not show the begun picture, since '{file}' can't be read: {e.Message}");
        }
        finally
        {
            if (!IsDead) _ = print.AlphaTo(1, FadeSeconds);
        }
    }

    private void Show(Picture picture)
    {
        _print.Image.Picture = picture;
        // It is higher than wide.
        _print.Node.Size = new Vector2(Height + Rim, _print.Node.Parent!.Width + Rim); // the banner's art
    }

    private sealed record BegunPrint(string File, int Placed, Texture Picture);
}
