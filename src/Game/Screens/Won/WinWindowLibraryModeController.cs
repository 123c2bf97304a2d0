namespace Twinsight.Game;

/// <summary>The window after a level played from the library. After the last level of a stage it leads back to the library.</summary>
public sealed class WinWindowLibraryModeController : WinWindowController
{
    // The library mode in which every level leads back to the library.
    private const int AlwaysBackMode = 1;

    private int _stage;
    private bool _isStageCompleted;

    private bool HasOneButton => _isStageCompleted || IsOutsideLadder || RemoteValues.LibraryMode.Value == AlwaysBackMode;

    // Levels beside the ladder, for example premium ones, complete no stage and lead back to where they were opened.
    private bool IsOutsideLadder => Modes.Current.IsOutsideLadder;

    protected override void OnInit()
    {
        base.OnInit();
        int index = Modes.Actual?.Index ?? 0;
        _stage = Gameplay.GetStage(index);
        _isStageCompleted = !IsOutsideLadder && index + 1 == Gameplay.GetUnlockedLevels(_stage);
        PreloadLibraryPictures();
    }

    protected override void ShowResult()
    {
        _view.SetTitle(Praise);
        ShowLevelPlace();
        _view.ReserveMenuButton(!HasOneButton);
        if (!_isStageCompleted && RemoteValues.LibraryMode.Value == StagesMode) LevelButtons.SetButton(_view.LevelButton, ELevelButtonPlacement.Win);
        else
        {
            _view.LevelButton.SetButtonText(_isStageCompleted && Next != null ? "win_screen_button" : "win_continue");
            _view.LevelButton.SetProgressBarState(false);
        }
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        if (!HasOneButton) return;
        _view.LevelButton.UnsubscribeAll();
        _view.LevelButton.Subscribe(_isStageCompleted ? FinishStage : LeaveToMenu);
    }

    protected override void ShowButtons() => ShowButtons(true, !HasOneButton);

    /// <summary>Downloads the pictures that the player will see first in the library.</summary>
    private void PreloadLibraryPictures()
    {
        var previews = ProjectContext.Require<PreviewPackManager>();
        if (Modes.Actual is { } won) previews.PreloadPack(won.ContentUrl, color: true);
        if (Next is { } next) previews.PreloadPack(next.ContentUrl, color: false);
    }

    private void FinishStage()
    {
        Analytics.SendPackFinish(_stage, Gameplay.GetStageLevels(_stage));
        LeaveToMenu();
    }
}
