namespace Twinsight.Engine;

/// <summary>How a tween repeats.</summary>
public enum LoopKind
{
    /// <summary>Each run goes from the start value to the end value.</summary>
    Restart,

    /// <summary>Every second run goes backwards. Each direction counts as one run.</summary>
    ThereAndBack,

    /// <summary>Each run starts at the last end value and adds the same amount.</summary>
    AddUp,
}
