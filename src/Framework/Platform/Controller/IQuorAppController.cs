namespace Twinsight.Framework.Platform;

/// <summary>What the game's one app controller offers beside the device's own answers.</summary>
public interface IQuorAppController
{
    /// <summary>The window got (true) or lost (false) the focus.</summary>
    event Action<bool>? LumenFocusChanged;

    IEPrivacy EPrivacy { get; }
}
