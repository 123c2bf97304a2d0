namespace Twinsight.Game;

/// <summary>The ways in which a device can answer the player's hand.</summary>
public enum HapticKind { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, None }
