namespace Twinsight.Studio.Art;

/// <summary>One difference of a level: the things that only picture <paramref name="Side"/> (A or B) shows.</summary>
public sealed record Difference(string Name, char Side, string Kind);
