/*
 * Builds rows for coins, wins, hints, language, a test report and a full reset. Settings and
 * inventory are fetched once and captured by their rows, while the static lambdas look up what
 * they need when pressed.
 */
namespace Twinsight.Gallery;

/// <summary>The page "Player" of the developer panel (F12): the player's goods and settings, and a reset to a new player.</summary>
internal static class SettingsDebugContent
{
    public static void Build(MakersRows rows)
    {
        var settings = ProjectContext.Require<SettingsManager>();
        var inventory = ProjectContext.Require<MerchantInventory>();
        rows.Title("Goods");
        // The field starts with the amount held when the page is built and does not follow later
        // changes.
        rows.Number("Coins", inventory.Count(ProductsHelper.Coins), "Set", count =>
        {
            inventory.Set(ProductsHelper.Coins, count);
            return $"The player has {count} coins.";
        });
        rows.Do("The way to the next coins", "A win more", static () =>
        {
            ProjectContext.Require<WinProgressController>().CountWin();
            return "One more win counts towards the next coins.";
        });
        rows.Switch("Hints are free", settings.FreeHints, isOn => settings.FreeHints = isOn);

        rows.Title("Language");
        var language = rows.AddRow("All of them in turn");
        rows.AddButton(language, "Back", static () => Turn(static game => game.PrevLanguage()));
        rows.AddButton(language, "Next", static () => Turn(static game => game.NextLanguage()));

        rows.Title("The program");
        rows.Do("Report a mistake that is none", "Report", static () =>
        {
            // Logged directly, not thrown: MakersRows would show a thrown error as a failure, and
            // leaves some kinds out of the log.
            Log.Error("A maker has asked for this report.");
            return "It stands in the log.";
        });
        rows.Do("Forget the player, and end", "Forget", static () =>
        {
            // The wipe is only requested here and happens at the end, so the request has to come
            // before Quit.
            App.Current.Files.WipeAtEnd();
            App.Current.Quit();
            return "The next start is the first one.";
        });
    }

    private static string Turn(Action<ZentHelper> turn)
    {
        // The language is read after the turn, so the panel names the new one.
        turn(ProjectContext.Require<ZentHelper>());
        return ProjectContext.Require<LocalizationController>().GetActual();
    }
}
