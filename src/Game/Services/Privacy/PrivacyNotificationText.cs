namespace Twinsight.Game;

/// <summary>The texts of the privacy notice, which contain a link.</summary>
internal static class PrivacyNotificationText
{
    [TextKeys]
    public const string Title = "privacy_notification_title";

    [TextKeys]
    private const string Key = "privacy_notification_description";

    private const string Link = "PrivacyNotificationLink";

    /// <param name="link">The colour of the link.</param>
    public static Words GetDescription(ThemeColor link) => Words.Format(Key, $"<link={Link}><color=#{Tones.Of(link).ToString()[3..]}>", "</color></link>");

    /// <summary>Makes the link clickable, and updates its colour when the theme changes.</summary>
    public static void MakeLinkClickable(Text text, ThemeColor link, Action open)
    {
        text.Node.Get<LinkListener>()?.Remove();
        text.Node.Add(new LinkListener(text, link, open));
    }

    private sealed class LinkListener(Text text, ThemeColor link, Action open) : ThemePainter, IClickListener
    {
        public void OnClick(Pointer pointer)
        {
            if (!pointer.IsDragging && text.LinkAt(pointer.In(text.Node)) == Link) open();
        }

        protected override void Paint() => text.SetText(GetDescription(link));
    }
}
