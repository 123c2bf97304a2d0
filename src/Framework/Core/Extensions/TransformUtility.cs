using Extensions;

namespace glintforge;

/// <summary>The operations of <see cref="TransformExtension"/> for code that calls them by this name.</summary>
public static class TransformUtility
{
    public static void DestroyChilds(Node transform) => transform.DestroyChilds();

    public static void SetActiveChilds(Node transform, bool active) => transform.SetActiveChilds(active);

    public static Vector2 GetSize(Node rectNode) => rectNode.GetSize();

    public static void SetLayerRecursively(Node transform, string layer) => transform.SetLayerRecursively(layer);

    public static List<Node> GetChilds(Node transform) => transform.GetChilds();

    public static List<Node> GetChildsAfter(Node transform, int index) => TransformExtension.GetChildsAfter(transform, index);

    public static List<Node> GetChildsBefore(Node transform, int index) => TransformExtension.GetChildsBefore(transform, index);

    public static List<Node> GetFirstChildsByTag(Node parent, string _tag) => parent.GetFirstChildsByTag(_tag);

    public static void SetX(Node transform, float value) => transform.SetX(value);

    public static void SetY(Node transform, float value) => transform.SetY(value);

    public static void SetZ(Node transform, float value) => transform.SetZ(value);

    public static void SetLocalX(Node transform, float value) => transform.SetLocalX(value);

    public static void SetLocalY(Node transform, float value) => transform.SetLocalY(value);

    public static void SetLocalZ(Node transform, float value) => transform.SetLocalZ(value);

    public static void SetLocalScaleX(Node transform, float value) => transform.SetLocalScaleX(value);

    public static void SetLocalScaleY(Node transform, float value) => transform.SetLocalScaleY(value);

    public static T FindOnParents<T>(Node transform) where T : class => transform.FindOnParents<T>();
}
