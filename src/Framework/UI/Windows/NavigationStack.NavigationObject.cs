namespace Twinsight.Framework.UI.Windows;

public sealed partial class NavigationStack
{
    /// <summary>An entry for an open window. If a window was opened twice, it has two entries.</summary>
    private sealed class NavigationObject(NavigationStack stack, IWindowController controller, bool isPopup)
    {
        /// <summary>The controller; null after a one-off window was destroyed.</summary>
        public IWindowController? Controller { get; private set; } = controller;

        public bool IsPopup => isPopup;

        public Type ControllerType { get; } = controller.GetType();

        /// <summary>The number of show animations that are currently running for this entry.</summary>
        public int Appearing { get; set; }

        /// <summary>The action of the back key in this window.</summary>
        public Action? OnEscape { get; set; }

        public IWindowController GetCurrentOrNew() => Controller ??= stack.Make(ControllerType);

        public void ClearController() => Controller = null;
    }
}
