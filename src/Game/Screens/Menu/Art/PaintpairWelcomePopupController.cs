namespace Twinsight.Game;

/// <summary>Welcomes a player to the art mode: which keys are given, how more are earned, and what became of the coins.</summary>
public sealed class PaintpairWelcomePopupController(SlidedPopUpParts parts) : SlidedPopUpVc<PaintpairWelcomePopupSettings>(parts)
{
    private PaintpairWelcomePopupSettings? _settings;

    public override string ScreenId => "PaintpairWelcome";

    public static PaintpairWelcomePopupController Build(Node window) =>
        new(SlidedPopUpParts.Put(window, PicturePage.Size, "common_next", "tutorial_start", "welcome_popup_title_step3"));

    public override void Open(PaintpairWelcomePopupSettings value)
    {
        _settings = value;
        base.Open(value);
    }

    protected override void AfterShow()
    {
        base.AfterShow();
        // It may come back from under an alert, with another page.
        if (IsFirst) Select(0);
    }

    protected override void ClosePopUp()
    {
        base.ClosePopUp();
        _settings?.Closed();
    }

    protected override void GoBack() => _manager.Back();

    protected override void SendOnBoardingStep(int stepNumber, int fromPage) => Select(stepNumber - 1);

    private void Select(int index)
    {
        if (Parts.Strip.Children[index].Get<WelcomePage>() is not { } page) return;
        Parts.Popup.Title?.Say(page.Title);
        page.Select();
    }
}

/// <summary>What the welcome has to say.</summary>
/// <param name="KeysPerPicture">What a finished picture gives.</param>
/// <param name="GivenKeysCount">The keys to begin with.</param>
/// <param name="MigrationTakenCoinsCount">The coins for which there were hints; without any nothing is said of them.</param>
/// <param name="MigrationGivenHintsCount">These hints.</param>
/// <param name="Closed">Told when the player has read all of it.</param>
public sealed record PaintpairWelcomePopupSettings(
    int KeysPerPicture, int GivenKeysCount, int MigrationTakenCoinsCount, int MigrationGivenHintsCount, Action Closed)
    : PagesSettings(WelcomePage.All(KeysPerPicture, GivenKeysCount, MigrationTakenCoinsCount, MigrationGivenHintsCount));
