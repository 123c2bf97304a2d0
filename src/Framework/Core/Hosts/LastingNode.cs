namespace Twinsight.Framework.Core;

/// <summary>Makes nodes that survive scene changes.</summary>
internal static class LastingNode
{
    public static T With<T>(string name) where T : Component, new() => Create(name).Add<T>();

    public static Node Create(string name) => new(name, App.Current.Scenes.Lasting.Root);
}
