namespace Twinsight.Framework.Platform;

/// <summary>How a request to the social network ended.</summary>
public enum FacebookResultType { Success, Failed, Canceled }
