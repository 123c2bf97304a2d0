/*
 * Builds rows that change the player's hints, completed pictures and art mode gift. The button
 * handlers look up their services when clicked, so they work with the current state, and return
 * the text that reports the result. Both unlock controls go through GoTo, and both gift controls
 * through CreateMigration.
 */
namespace Twinsight.Gallery;

/// <summary>The page "Picture pieces" of the developer panel (F12): gives hints and keys, and completes pictures.</summary>
internal static class CheatsController
{
    public static void Build(DeveloperRows rows)
    {
        rows.Title("Hints");
        var hints = rows.AddRow("For picture pieces");
        foreach (int count in (ReadOnlySpan<int>)[1, 10])
            rows.AddButton(hints, $"+ {count}", () =>
            {
                var player = ProjectContext.Require<PlayerData>();
                player.HintsCount += count;
                return $"The player has {player.HintsCount} hints.";
            });

        rows.Title("Pictures");
        rows.AddStatus(static () => $"{ProjectContext.Require<PictavoProgressManager>().CompletedLevelsCount} pictures are completed.");
        // With 5 pictures completed this passes 6, and the message then names picture 7 as the
        // next.
        rows.AddButtonRow("The next picture", "Unlock", static () => GoTo(ProjectContext.Require<PictavoProgressManager>().CompletedLevelsCount + 1));
        rows.Number("Number of pictures", 10, "Unlock", GoTo);

        rows.Title("Keys");
        rows.AddButtonRow("Gift for changing to the art mode", "Give", static () =>
        {
            // The gift is opened before the keys are counted, so that the message includes them.
            CreateMigration().OpenLevels();
            var paintpair = ProjectContext.Require<PaintpairHelper>();
            return paintpair.IsEnabled ? $"{paintpair.NotDistributedKeys} keys can be used for pictures." : "Only the art mode has keys.";
        });
        rows.AddButtonRow("Mark this gift as received", "Set", static () =>
        {
            CreateMigration().SetMigrationCompleted();
            return "The player gets no more gifts for changing to the art mode.";
        });
    }

    /// <summary>
    /// The count is the number of pictures that shall be completed, not the number of the picture
    /// to play next.
    /// </summary>
    private static string GoTo(int count)
    {
        ProjectContext.Require<PictavoProgressManager>().CompleteLevelForCheatsPanel(count);
        return $"The next picture is number {count + 1}.";
    }

    private static MigrationToPaintpairHelper CreateMigration() => new(
        ProjectContext.Require<MerchantInventory>(), ProjectContext.Require<DevicePrefsService>(),
        ProjectContext.Require<PaintpairHelper>(), ProjectContext.Require<AppVersionHelper>());
}
