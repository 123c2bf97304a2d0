namespace Twinsight.Framework.Net.Qgas;

/// <summary>The base addresses of the file servers, the preferred one first.</summary>
public sealed class CoordContentResponseModel
{
    public string[]? cdn;
}
