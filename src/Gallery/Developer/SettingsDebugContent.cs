/*
 * Edits the player's coins, hint setting and language, and offers a test error and a full reset.
 * Build reads the starting values once from the game's services, and the callbacks write back to
 * the same services. Both language buttons go through ChangeLanguage, which differs only in the
 * step it is given.
 */
namespace Twinsight.Gallery;

/// <summary>The page "Player" of the developer panel (F12): the player's goods and settings, and a reset to a new player.</summary>
internal static class SettingsDebugContent
{
    public static void Build(DeveloperRows rows)
    {
        var settingsManager = ProjectContext.Require<SettingsManager>();
        var inventory = ProjectContext.Require<MerchantInventory>();
        rows.Title("Coins and hints");
        // The count fills the field only when the page is built; coins won later don't change it.
        // The typed number replaces the count and is not added to it.
        rows.Number("Coins", inventory.Count(ProductsHelper.Coins), "Set", count =>
        {
            inventory.Set(ProductsHelper.Coins, count);
            return $"The player has {count} coins.";
        });
        rows.AddButtonRow("Wins until the next coins", "Add a win", static () =>
        {
            ProjectContext.Require<WinProgressController>().CountWin();
            return "One win was added.";
        });
        rows.Switch("Hints are free", settingsManager.FreeHints, isOn => settingsManager.FreeHints = isOn);

        rows.Title("Language");
        var language = rows.AddRow("Change the language");
        rows.AddButton(language, "Back", static () => ChangeLanguage(static zentHelper => zentHelper.PrevLanguage()));
        rows.AddButton(language, "Next", static () => ChangeLanguage(static game => game.NextLanguage()));

        rows.Title("The program");
        rows.AddButtonRow("Write a test error to the log", "Write", static () =>
        {
            Log.Error("This is a test error from the developer panel.");
            return "The error was written to the log.";
        });
        rows.AddButtonRow("Delete the player's data and quit", "Delete", static () =>
        {
            // The wipe is requested before quitting, because it happens when the program ends.
            App.Current.Files.WipeAtEnd();
            App.Current.Quit();
            return "The next start will be like the first one.";
        });
    }

    /// <summary>
    /// Reads the language only after the turn, so the result line names the new one.
    /// </summary>
    private static string ChangeLanguage(Action<ZentHelper> turn)
    {
        turn(ProjectContext.Require<ZentHelper>());
        return ProjectContext.Require<LocalizationController>().GetActual();
    }
}
