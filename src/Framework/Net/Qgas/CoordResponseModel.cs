namespace Twinsight.Framework.Net.Qgas;

/// <summary>The asset server's answer to "where are your files?".</summary>
public sealed class CoordResponseModel
{
    public string[]? errors;
    public bool success;
    public CoordContentResponseModel? content;
}
