namespace Twinsight.Framework.Net.Qgas;

/// <summary>Lends its node to the routines of the asset-server client.</summary>
public sealed class RequestHelper : Component;
