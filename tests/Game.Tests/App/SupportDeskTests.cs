/*
 * Follows the two ways to the support page, through the privacy rights panel and through messages
 * of the device. Start has already answered the consent page, so Consent is the first entry in
 * Pages.
 */
namespace Twinsight.Game.Tests;

public sealed class SupportDeskTests
{
    [Fact]
    public void A_player_with_a_question_about_privacy_gets_to_the_support_page()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.Get<QuorvaneUtils>().ShowPrivacyRights();
        stage.Panels.Choose(PanelChoice.ContactSupport);
        stage.Game.Step(5);
        Assert.Equal([PanelPage.Consent, PanelPage.PrivacyRights, PanelPage.Support], stage.Panels.Pages);
    }

    /// <summary>Some devices send messages on their own thread, while the game may be reading the data to delete.</summary>
    [Fact]
    public void A_message_from_another_thread_waits_for_the_next_frame()
    {
        using var stage = new GameStage();
        stage.Start();
        var device = new Thread(() =>
        {
            QuorDispatcherAndroid.OnMessage("EContactSupport", "{}");
            QuorDispatcherAndroid.OnMessage("EDeleteUserData", "{}");
        });
        device.Start();
        // Once the thread has ended, both messages have been sent, so an unchanged page count and
        // untouched data prove that they wait for a frame.
        device.Join();
        var saved = stage.Game.App.Preferences;
        Assert.Equal((1, true), (stage.Panels.Pages.Count, saved.Has("SessionCount")));
        stage.Game.Step(5);
        Assert.Equal((PanelPage.Support, false), (stage.Panels.Pages[^1], saved.Has("SessionCount")));
    }
}
