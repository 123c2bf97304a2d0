namespace Twinsight.Engine;

/// <summary>Answers web requests inside the program, for tests and for play without a network.</summary>
public sealed class StandInNetwork(Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> answer) : HttpMessageHandler
{
    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        answer(request, cancellationToken);
}
