namespace Twinsight.Framework.Platform;

/// <summary>A component that a module answers by the name of its node and of a method, instead of by a message.</summary>
public interface INativeTarget
{
    void Call(string method, string text);
}
