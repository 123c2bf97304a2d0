/*
 * Adds shorthand methods to nodes, for their relatives and for single coordinates, and keeps no
 * state between calls. SetActiveChilds and SetLayerRecursively change the node first and then call
 * themselves on each child, so they reach the whole subtree. The list methods and DestroyChilds
 * start from direct children, while FindOnParents climbs the other way.
 */
using Quorvane.Extensions;
using Twinsight;

namespace Extensions;

/// <summary>Helpers for a node's parents and children, and for single coordinates of its position.</summary>
public static class TransformExtension
{
    private const int MaxParents = 5;

    public static void DestroyChilds(this Node transform)
    {
        foreach (var child in transform.Children) child.Destroy();
    }

    /// <summary>Sets the active state of the node and of every node below it.</summary>
    public static void SetActiveChilds(this Node transform, bool active)
    {
        transform.Active = active;
        // Loops over the copied list from GetChilds, so a change to the node's children during the
        // calls doesn't disturb the loop.
        foreach (var child in transform.GetChilds()) child.SetActiveChilds(active);
    }

    public static Vector2 GetSize(this Node rectNode) => rectNode.Size;

    public static void SetLayerRecursively(this Node transform, string layer)
    {
        transform.Layer = layer;
        foreach (var child in transform.Children) child.SetLayerRecursively(layer);
    }

    public static List<Node> GetChilds(this Node transform) => [.. transform.Children];

    public static List<Node> GetChildsAfter(this Node transform, int index) => RectNodeExt.GetChildsAfter(transform, index);

    public static List<Node> GetChildsBefore(this Node transform, int index) => RectNodeExt.GetChildsBefore(transform, index);

    /// <summary>
    /// Looks at direct children only and returns each match, not just the first; the list is empty
    /// if no tag matches.
    /// </summary>
    public static List<Node> GetFirstChildsByTag(this Node parent, string _tag) => parent.Children.Where(child => child.Tag == _tag).ToList();

    public static void SetX(this Node transform, float value) => transform.SetPositionX(value);

    public static void SetY(this Node transform, float value) => transform.SetPositionY(value);

    public static void SetZ(this Node transform, float value) => transform.SetPositionZ(value);

    /// <summary>
    /// Writes back a changed copy of the whole position, so the other coordinates keep their
    /// values.
    /// </summary>
    public static void SetLocalX(this Node transform, float value) => transform.LocalPosition = transform.LocalPosition with { X = value };

    public static void SetLocalY(this Node transform, float value) => transform.LocalPosition = transform.LocalPosition with { Y = value };

    public static void SetLocalZ(this Node transform, float value) => transform.Z = value;

    public static void SetLocalScaleX(this Node transform, float value) => transform.SetScaleX(value);

    public static void SetLocalScaleY(this Node transform, float value) => transform.SetScaleY(value);

    /// <summary>Returns the nearest component of the type among the next five parents. Throws if there is none.</summary>
    public static T FindOnParents<T>(this Node transform) where T : class
    {
        var parent = transform.Parent;
        // Starts at the parent, so a component on the node itself isn't found. With MaxParents at
        // 5, i runs from 0 to 4: the fifth ancestor is still checked, the sixth isn't.
        for (int i = 0; i < MaxParents && parent != null; i++, parent = parent.Parent)
            if (parent.Get<T>() is { } found) return found;
        throw new NullReferenceException($"Can't find {typeof(T).FullName} component on {transform.Name} parents");
    }
}
