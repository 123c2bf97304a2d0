namespace Twinsight.Framework.Core;

/// <summary>Builds templates for whoever needs one component of them.</summary>
internal static class TemplateExtensions
{
    public static T Create<T>(this Template template, Node? parent) where T : Component =>
        template.Create(parent).GetBelow<T>(inactive: true)
        ?? throw new InvalidOperationException($"The template '{template.Name}' has no {typeof(T).Name}, so it can't be used here.");
}
