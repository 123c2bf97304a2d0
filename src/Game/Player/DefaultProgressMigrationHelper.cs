namespace Twinsight.Game;

/// <summary>Carries what was saved for levels over to newer keys and addresses, once each.</summary>
internal static class DefaultProgressMigrationHelper
{
    public static void MigrateComboAndPaintpair(LevelsContent levelsContent, PaintpairHelper paintpairHelper) => throw new NotImplementedException();
}
