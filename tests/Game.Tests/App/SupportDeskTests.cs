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
}
