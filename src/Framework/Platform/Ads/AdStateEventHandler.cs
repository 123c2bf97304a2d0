namespace Twinsight.Framework.Platform;

/// <summary>Follows what an ad is doing.</summary>
public delegate void AdStateEventHandler(AdState state);
