namespace Twinsight.Framework.UI.Windows;

public sealed partial class NavigationStack
{
    /// <summary>One opened window. A controller that was opened twice has two of these.</summary>
    private sealed class NavigationObject(NavigationStack stack, IWindowController controller, bool isPopup)
    {
        /// <summary>Null after a one-off window was destroyed.</summary>
        public IWindowController? Controller { get; private set; } = controller;

        public bool IsPopup => isPopup;

        public Type ControllerType { get; } = controller.GetType();

        /// <summary>How many showings of it are under way.</summary>
        public int Appearing { get; set; }

        /// <summary>What the back key does in this window.</summary>
        public Action? OnEscape { get; set; }

        public IWindowController GetCurrentOrNew() => Controller ??= stack.Make(ControllerType);

        public void Forget() => Controller = null;
    }
}
