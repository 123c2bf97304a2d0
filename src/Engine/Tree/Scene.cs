namespace Twinsight.Engine;

/// <summary>A part of the program that is loaded and unloaded as a whole.</summary>
public sealed record Scene(int Number, string Name, Node Root);
