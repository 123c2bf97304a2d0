namespace Twinsight.Game;

/// <summary>The question shown to a player who leaves a level whose progress would be lost.</summary>
internal static class ExitQuestion
{
    public static YesNoSettings CreateSettings(Action stay, Action leave)
    {
        var texts = ProjectContext.Require<LocalizationController>();
        return new YesNoSettings
        {
            OnYes = stay,
            OnNo = leave,
            Title = texts.GetValueByKey("exit_popup_title"),
            Text = texts.GetValueByKey("yesno_back_text"),
            YesText = texts.GetValueByKey("yesno_yesbutton"),
            NoText = texts.GetValueByKey("yesno_nobutton"),
            NeedFadeBack = true,
        };
    }
}
