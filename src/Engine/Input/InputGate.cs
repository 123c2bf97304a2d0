namespace Twinsight.Engine;

/// <summary>When this component is disabled, pointers pass through its node and everything below it.</summary>
public sealed class InputGate : Component;
