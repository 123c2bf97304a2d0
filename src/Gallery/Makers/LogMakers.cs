namespace Twinsight.Gallery;

/// <summary>Chooses which modules write down in the console what they do.</summary>
internal static class LogMakers
{
    public static void Build(MakersRows rows)
    {
        rows.Title("Lines in the console");
        var tags = new List<string>();
        ELog.UpdateLogTags(tags);
        foreach (string tag in tags) rows.Switch(tag, ELog.GetCurrent().IsLogEnabled(tag), isOn => ELog.SetLog(tag, isOn));
    }
}
