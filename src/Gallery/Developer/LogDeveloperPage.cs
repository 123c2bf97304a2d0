namespace Twinsight.Gallery;

/// <summary>The page "Log" of the developer panel (F12): chooses which modules write to the console.</summary>
internal static class LogDeveloperPage
{
    public static void Build(DeveloperRows rows)
    {
        rows.Title("Modules that write to the console");
        var tags = new List<string>();
        ELog.UpdateLogTags(tags);
        foreach (string tag in tags) rows.Switch(tag, ELog.GetCurrent().IsLogEnabled(tag), isOn => ELog.SetLog(tag, isOn));
    }
}
