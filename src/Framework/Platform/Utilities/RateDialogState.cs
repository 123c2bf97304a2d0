namespace Twinsight.Framework.Platform;

/// <summary>What happens to the device's rate dialog; the names are those of its messages.</summary>
public enum RateDialogState { shown, closed, rated, canceled }
