namespace Twinsight.Framework.Platform;

/// <summary>Takes the end of a request to the social network, on the device's thread.</summary>
public delegate void FbLoginResultDelegate(FacebookResultType result, FbLoginError error, FbUserData? data);
