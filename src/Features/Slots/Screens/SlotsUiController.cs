namespace Twinsight.Slots;

/// <summary>Decides which window of the tournament opens.</summary>
public sealed class SlotsUiController(SlotsController slots)
{
    /// <summary>The result of a tournament has come, and the player is to see it.</summary>
    public void ProceedEventFinish(bool isForceShow, SlotsOpenPlacement placement) => slots.InitializeData.SlotsAdapter.RequestShowFinishPopUp();

    /// <summary>The game lets the result be shown now.</summary>
    public void TryShowFinishPopUp() => slots.InitializeData.SlotsAdapter.CancelRequestShowFinishPopup();
}
