/*
 * Checks how the small and the large privacy notice are answered, and that an answer is
 * remembered. OpenMenu brings the player to the menu with the chosen notice, a test then answers
 * it by touch, key or leaving, and the preference read by IsAnswered shows the result. Starting
 * the same stage again shows whether the notice comes back.
 */
namespace Twinsight.Game.Tests;

public sealed class PrivacyNoticeTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Null when no small notice is open, which the tests use as the sign that it has closed.
    /// </summary>
    private PrivacyNotificationToastContent? Toast => _stage.All<PrivacyNotificationToastContent>().FirstOrDefault();

    private bool IsAnswered => _stage.Game.App.Preferences.GetInt("device.eprivacy_answered") == 1;

    [Theory]
    [InlineData("flick up", true)]
    [InlineData("drag aside", false)]
    [InlineData("drag down", false)]
    [InlineData("accept", true)]
    [InlineData("close", true)]
    [InlineData("link", true)]
    [InlineData("back key", true)]
    [InlineData("settings", true)]
    [InlineData("leave", true)]
    public void The_small_notice_closes_when_the_player_has_answered_it(string what, bool isAnswered)
    {
        OpenMenu(EPrivacyState.Notification);
        var toast = Toast!.Node;
        var middle = toast.ToScreen(toast.Rect.Middle);
        switch (what)
        {
            // The y axis points up, so adding 60 drags upwards. Only this direction dismisses the
            // notice. A drag to the side or down leaves it open and unanswered.
            case "flick up": _stage.Game.Drag(middle, middle + new Vector2(5, 60)); break;
            case "drag aside": _stage.Game.Drag(middle, middle + new Vector2(60, 20)); break;
            case "drag down": _stage.Game.Drag(middle, middle - new Vector2(5, 60)); break;
            case "accept": _stage.Game.Tap("Accept/Button"); break;
            case "close": _stage.Game.Tap("Toast/Close"); break;
            case "link":
                var text = toast.AllBelow<Text>()[1];
                _stage.Game.TapAt(FindLink(text));
                break;
            case "back key": _stage.Game.Type(Key.Escape); break;
            case "settings": _stage.Game.Tap("gear"); break;
            case "leave": _stage.OpenLevel(); break;
        }
        _stage.Game.StepSeconds(1);
        Assert.Equal((isAnswered, !isAnswered), (IsAnswered, Toast != null));
        Assert.Equal(what == "link" ? [PanelPage.PrivacyPolicy] : [], _stage.Panels.Pages);
        // The answer must survive a restart, and a notice without an answer must be shown again.
        _stage.Start();
        Assert.Equal(isAnswered, Toast == null);
    }

    [Fact]
    public void A_notice_that_has_not_fully_appeared_is_shown_again()
    {
        _stage.Start();
        _stage.PrivacyNotice = EPrivacyState.Notification;
        // Open is used here so that the test itself can step to the moment when the notice
        // appears.
        _stage.Open();
        _stage.Game.StepUntil(() => Toast != null);
        _stage.Game.Step(3);
        float y = Toast!.Node.Offset.Y;
        _stage.Game.StepSeconds(0.15);
        // The notice is still sliding in, so its offset must not have risen above the earlier
        // value.
        Assert.InRange(Toast.Node.Offset.Y, -16, y);
        _stage.OpenLevel();
        // Leaving normally counts as an answer, but not while the player could hardly have seen
        // the notice.
        Assert.False(IsAnswered);
        _stage.Start();
        Assert.NotNull(Toast);
    }

    [Theory]
    [InlineData("accept")]
    [InlineData("close")]
    [InlineData("back key")]
    [InlineData("leave")]
    public void The_menu_works_after_the_large_notice_has_closed(string what)
    {
        OpenMenu(EPrivacyState.Popup);
        Assert.Equal("notification", _stage.Screen);
        switch (what)
        {
            case "accept": _stage.Game.Tap("Buttons/Button"); break;
            case "close": _stage.Game.Tap("Popup/Close"); break;
            case "back key": _stage.Game.Type(Key.Escape); break;
            case "leave":
                _stage.OpenLevel();
                // The level has taken the place of the menu, so Escape leads back before the
                // common checks.
                _stage.Game.Type(Key.Escape);
                _stage.Game.StepSeconds(1);
                break;
        }
        _stage.Game.StepSeconds(1);
        Assert.Equal(("MainScreenLibrary", true), (_stage.Screen, IsAnswered));
        // A click that opens another screen proves that nothing invisible of the notice still
        // covers the menu.
        _stage.Game.Tap("gear");
        _stage.Game.StepSeconds(1);
        Assert.NotEqual("MainScreenLibrary", _stage.Screen);
    }

    /// <summary>
    /// Scans the text from the bottom left in steps of 4 units. The first hit may lie right on the
    /// edge of the link, so the returned point is 4 units further right. The link must be wider
    /// than that.
    /// </summary>
    private static Vector2 FindLink(Text text)
    {
        var area = text.Node.Rect;
        for (float y = area.Bottom; y < area.Top; y += 4)
            for (float x = area.Left; x < area.Right; x += 4)
                if (text.LinkAt(new(x, y)) != null) return text.Node.ToScreen(new(x + 4, y));
        throw new InvalidOperationException("The notice has no link.");
    }

    /// <summary>
    /// The first start takes the new player past the first level. The notice is set in between, so
    /// the second start shows it in the menu.
    /// </summary>
    private void OpenMenu(EPrivacyState notice)
    {
        _stage.Start();
        _stage.PrivacyNotice = notice;
        _stage.Start();
    }
}
