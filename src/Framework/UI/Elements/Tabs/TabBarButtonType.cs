namespace Twinsight.Framework.UI.Elements;

/// <summary>Where a button of the tab bar leads.</summary>
public enum TabBarButtonType { Empty = 0, Main = 1, DailyChallenge = 2, Statistic = 3, CustomButton1 = 4, CustomButton2 = 5, CustomButton3 = 6 }
