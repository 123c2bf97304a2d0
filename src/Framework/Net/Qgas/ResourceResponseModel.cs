namespace Twinsight.Framework.Net.Qgas;

/// <summary>The asset server's answer to "where is this asset?".</summary>
public sealed class ResourceResponseModel
{
    /// <summary>The file's path on every file server, without a leading "/".</summary>
    public string? url;
}
