namespace Twinsight.Framework.Core;

/// <summary>Makes nodes that survive scene changes.</summary>
internal static class LastingNode
{
    public static T With<T>(string name) where T : Component, new() => Create(name).Add<T>();

    public static Node Create(string name) => new(name, App.Current.Scenes.Lasting.Root);
}

/// <summary>A node for whatever has to survive scene changes without a node of its own.</summary>
public static class DontDestroySceneNode
{
    private static readonly PerApp<Node> Existing = new();

    public static Node Instance => Existing.Value ??= LastingNode.Create(nameof(DontDestroySceneNode));
}

/// <summary>Lets the node that it is put on survive scene changes.</summary>
public sealed class DontDestroyedObject : Component
{
    protected override void OnCreate() => Node.KeepForever();
}

/// <summary>Builds templates for whoever needs one component of them.</summary>
internal static class TemplateExtensions
{
    public static T Create<T>(this Template template, Node? parent) where T : Component =>
        template.Create(parent).GetBelow<T>(inactive: true)
        ?? throw new InvalidOperationException($"The template '{template.Name}' has no {typeof(T).Name}, so it can't be used here.");
}
