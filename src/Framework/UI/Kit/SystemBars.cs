namespace Twinsight.Framework.UI.Kit;

/// <summary>What the bars of a phone's system were last asked to look like; a desktop has none and only remembers.</summary>
public sealed class SystemBars
{
    /// <summary>Null for the system's own colour.</summary>
    public SKColor? Status { get; set; }

    /// <inheritdoc cref="Status"/>
    public SKColor? Navigation { get; set; }
}
