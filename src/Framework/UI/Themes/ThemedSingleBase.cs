namespace Twinsight.Framework.UI.Themes;

/// <summary>Themes one component with one key.</summary>
public abstract class ThemedSingleBase<T> : ThemedComponent where T : Component
{
    public string Key { get; set; } = "";

    /// <summary>What is themed; the component of that type on this node unless set.</summary>
    public T? Target { get; set; }

    /// <summary>Whether the target may also stand on a node below this one.</summary>
    public bool FindInChildren { get; set; }

    protected override void OnInitialize() => Target ??= Node.Get<T>() ?? (FindInChildren ? Node.GetBelow<T>(inactive: true) : null);
}
