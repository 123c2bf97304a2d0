namespace Twinsight.Framework.Core;

/// <summary>There is no connection to the network.</summary>
public class NetworkFallbackData : IFallbackData
{
    public virtual int Code => 10002;

    public override string ToString() => $$"""{"Code": {{Code}}}""";
}
