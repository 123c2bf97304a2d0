namespace Twinsight.Framework.UI.Windows;

/// <summary>A button of an alert.</summary>
public sealed record QuorPopupButtonData(string ButtonTextKey, Action? ButtonClick);
