namespace Twinsight.Framework.UI.Localization;

/// <summary>The languages that the program brings; every search takes the first that matches.</summary>
public interface ILocalizationFiles
{
    bool UseHindu { get; }

    bool UseHijriCalendar { get; }

    List<ILocalizationFile> Files { get; }
}
