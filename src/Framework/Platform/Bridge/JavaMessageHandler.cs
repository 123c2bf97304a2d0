namespace Twinsight.Framework.Platform;

/// <summary>What the device's modules are given to send their messages to.</summary>
public sealed class JavaMessageHandler
{
    public void OnMessage(string message, string data) => QuorDispatcherAndroid.OnMessage(message, data);
}
