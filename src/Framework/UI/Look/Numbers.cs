namespace Twinsight.Framework.UI.Look;

/// <summary>Writes numbers as the current language does: 2,450 or 2.450.</summary>
public static class Numbers
{
    public static string Text(int number) => LocalizationController.Instance?.NumberFormatter.FormatNumber(number, "N0") ?? number.ToString("N0");
}
