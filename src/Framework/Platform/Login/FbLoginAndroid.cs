namespace Twinsight.Framework.Platform;

/// <summary>The social network's login on this device.</summary>
public sealed class FbLoginAndroid() : FbLogin(new FbLoginAndroidInternal());
