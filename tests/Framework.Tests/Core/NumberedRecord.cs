namespace Twinsight.Framework.Tests.Core;

/// <summary>A record large enough for a save to be interrupted in its middle.</summary>
internal sealed record NumberedRecord(int Number, string Filler);
