/*
 * Supplies keys by name, not by number: ThemedColorCommon turns a member into its string, which is
 * then looked up, so a renamed member needs the same change in the theme's data.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>The colour keys that every screen and every feature may use.</summary>
public enum CommonThemeColor
{
    None = 0,
    MainColor = 10,
    Separator = 11,
    Background = 30,
    Background2 = 31,
    Label = 50,
    Label2 = 51,
    Label3 = 52,
    Label4 = 53,
    CalloutText = 54,
    QuorBlue = 70,
    QuorGray = 71,
    QuorOrange = 72,
    QuorGreen = 73,
    QuorRed = 74,
    QuorPink = 75,
    QuorIndigo = 76,
    QuorYellow = 77,
    QuorGray1 = 90,
    QuorGray2 = 91,
    QuorGray3 = 92,
    QuorGray4 = 93,
    QuorGray5 = 94,
    BackgroundTransparent = 110,
}
