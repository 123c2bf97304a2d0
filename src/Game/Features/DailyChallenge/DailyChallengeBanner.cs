using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The menu banner of the daily challenge: today's date, and the progress as a ring that becomes a star when the day is complete.</summary>
public sealed class DailyChallengeBanner : Component
{
    private const float Size = 94, StarSize = 52;

    // The ring must not look full before the day is complete.
    private const float MaxIncompleteProgress = 0.95f;

    private readonly MenuBanner _banner;
    private readonly RoundedProgressBar _ring;
    private readonly Node _star, _empty;

    private DailyChallengeBanner(MenuBanner banner)
    {
        _banner = banner;
        _ring = RoundedProgressBar.Put(banner.Art, Size, Tone.Shade, DailyThemeColorKey.banner_star_unlocked, hasValue: false);
        _empty = new Node("Waiting", banner.Art) { Size = new Vector2(Size) };
        _empty.Add(new Group { Alpha = 0.55f });
        Pictures.Icon(_empty, "star", StarSize, DailyThemeColorKey.banner_star_locked);
        _star = Pictures.Icon(banner.Art, "star-on", Size).Node;
    }

    public SimpleButton Button => _banner.Button;

    public static DailyChallengeBanner Put(Node place)
    {
        var banner = MenuBanner.Put(place, DailyChallengeColors.Banner, "daily_title", Words.Plain(""), "calendar", "dc_banner_play");
        banner.Node.Stretch();
        return banner.Node.Add(new DailyChallengeBanner(banner));
    }

    /// <param name="progress">The progress of the day, from 0 to 1.</param>
    public void Show(DateTime date, float progress)
    {
        bool isDone = DailyChallengeConstants.IsComplete(progress);
        _banner.Chip.Text = Words.Format($"month_{date.Month:00}_day", date.Day);
        Button.SetText(isDone ? "dc_banner_completed" : progress > 0 ? "dc_banner_continue" : "dc_banner_play");
        _ring.Node.Active = _empty.Active = !isDone;
        _star.Active = isDone;
        _ring.SetProgressValue(Math.Min(progress, MaxIncompleteProgress));
    }
}
