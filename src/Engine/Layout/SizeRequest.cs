namespace Twinsight.Engine;

/// <summary>The size that a node prefers in one direction.</summary>
/// <param name="Flexible">The node's share of extra space; 0 for none.</param>
/// <param name="Silent">Whether nothing on the node defines a size, so that it keeps its current one.</param>
internal readonly record struct SizeRequest(float Min, float Preferred, float Flexible, bool Silent = false)
{
    /// <summary>Combines the sizes of all components on a node. Values of a <see cref="LayoutItem"/> replace those of the content.</summary>
    public static SizeRequest Of(Node node, int axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        bool silent = true;
        var components = node.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (!components[i].IsActive) continue;
            SizeRequest own;
            switch (components[i])
            {
                case Arranger arranger: own = arranger.Measure(axis); break;
                case AspectRatio { Mode: AspectMode.HeightFromWidth } aspect when axis == 1: own = new SizeRequest(0, node.Width / aspect.Ratio, 0); break;
                case ISized sized: own = axis == 0
                    ? new SizeRequest(sized.MinWidth, sized.PreferredSize(float.PositiveInfinity).X, 0)
                    : new SizeRequest(0, sized.PreferredSize(node.Width).Y, 0);
                    break;
                default: continue;
            }
            silent = false;
            (min, preferred, flexible) = (Math.Max(min, own.Min), Math.Max(preferred, own.Preferred), Math.Max(flexible, own.Flexible));
        }
        int content = silent ? int.MinValue : 0;
        bool keepsPreferredSize = false;
        int minRank = content, preferredRank = content, flexibleRank = int.MinValue;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not LayoutItem { IsActive: true } item) continue;
            silent &= !Take(ref min, ref minRank, item.Min[axis], item.Priority)
                & !Take(ref preferred, ref preferredRank, item.Preferred[axis], item.Priority)
                & !Take(ref flexible, ref flexibleRank, item.Flexible[axis], item.Priority);
            keepsPreferredSize |= item.KeepsPreferredSize;
        }
        if (keepsPreferredSize) min = Math.Max(min, preferred);
        return new SizeRequest(min, Math.Max(min, preferred), flexible, silent);
    }

    /// <summary>Returns the size of a child that its parent doesn't set: that of its <see cref="Fitter"/>, or the current one.</summary>
    public static float OwnSize(Node node, int axis) =>
        node.Get<Fitter>() is { IsActive: true } fitter && fitter.SizeFor(axis) is { } fitted ? fitted : node.Size[axis];

    private static bool Take(ref float value, ref int rank, float wanted, int priority)
    {
        if (wanted < 0) return false;
        if (priority > rank) (value, rank) = (wanted, priority);
        else if (priority == rank) value = Math.Max(value, wanted);
        return true;
    }
}
