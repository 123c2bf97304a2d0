namespace Twinsight.Framework.Platform;

/// <summary>The privacy notice that is due.</summary>
public enum EPrivacyState { None = 0, Notification = 1, Popup = 2 }
