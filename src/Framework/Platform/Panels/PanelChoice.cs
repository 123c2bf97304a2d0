namespace Twinsight.Framework.Platform;

/// <summary>What the player can decide on a page of the device's modules.</summary>
public enum PanelChoice { Accept, Refuse, DeleteData, ContactSupport }
