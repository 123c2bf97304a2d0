/*
 * Selects the HTTP method; ENetwork.MethodOf throws for values it doesn't list.
 */
namespace Twinsight.Framework.Net.Queue;

public enum ENetworkRequestType
{
    Get,
    Post,
}
