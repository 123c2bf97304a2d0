namespace Twinsight.Game;

/// <summary>Welcomes a player to the art mode, and explains the keys given, how to earn more, and what the coins were exchanged for.</summary>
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
        // The popup may reappear after an alert, on a later page.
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
        Parts.Popup.Title?.SetText(page.Title);
        page.Select();
    }
}

/// <summary>The content of the welcome popup.</summary>
/// <param name="KeysPerPicture">The number of keys for a finished picture.</param>
/// <param name="GivenKeysCount">The number of keys given at the start.</param>
/// <param name="MigrationTakenCoinsCount">The number of coins that were exchanged for hints. Without any, the page about them is left out.</param>
/// <param name="MigrationGivenHintsCount">The number of hints given for the coins.</param>
/// <param name="Closed">Called when the popup is closed.</param>
public sealed record PaintpairWelcomePopupSettings(
    int KeysPerPicture, int GivenKeysCount, int MigrationTakenCoinsCount, int MigrationGivenHintsCount, Action Closed)
    : PagesSettings(WelcomePage.All(KeysPerPicture, GivenKeysCount, MigrationTakenCoinsCount, MigrationGivenHintsCount));
