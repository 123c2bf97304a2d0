namespace Twinsight.Engine;

/// <summary>While this is switched off, pointers pass through its node and all below it.</summary>
public sealed class InputGate : Component;
