namespace Twinsight.Engine;

/// <summary>How a tween goes on when it is run again.</summary>
public enum LoopKind
{
    /// <summary>From the same start to the same end.</summary>
    Restart,

    /// <summary>Every second time backwards; each way counts as one run.</summary>
    ThereAndBack,

    /// <summary>On from where the last run ended, by the same amount.</summary>
    AddUp,
}
