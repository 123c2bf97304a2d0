namespace Twinsight.Game.Tests;

public sealed class SupportDeskTests
{
    [Fact]
    public void A_player_with_a_question_about_privacy_comes_to_the_support_desk()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.Get<QuorvaneUtils>().ShowPrivacyRights();
        stage.Panels.Choose(PanelChoice.ContactSupport);
        stage.Game.Step(5);
        Assert.Equal([PanelPage.Consent, PanelPage.PrivacyRights, PanelPage.Support], stage.Panels.Pages);
    }

    /// <summary>Some devices speak on a thread of their own, while the game may be reading what is to be deleted.</summary>
    [Fact]
    public void What_the_device_asks_for_on_its_own_thread_waits_for_the_game()
    {
        using var stage = new GameStage();
        stage.Start();
        var device = new Thread(() =>
        {
            QuorDispatcherAndroid.OnMessage("EContactSupport", "{}");
            QuorDispatcherAndroid.OnMessage("EDeleteUserData", "{}");
        });
        device.Start();
        device.Join();
        var saved = stage.Game.App.Preferences;
        Assert.Equal((1, true), (stage.Panels.Pages.Count, saved.Has("SessionCount")));
        stage.Game.Step(5);
        Assert.Equal((PanelPage.Support, false), (stage.Panels.Pages[^1], saved.Has("SessionCount")));
    }
}
