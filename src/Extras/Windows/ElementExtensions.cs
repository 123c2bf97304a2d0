namespace Twinsight.Framework.UI.Elements;

/// <summary>Additional access to the parts of interface elements, and alternative method names.</summary>
public static class ElementExtensions
{
    extension<TView>(BaseBanner<TView> banner) where TView : class
    {
        /// <summary>The node that is shown and hidden.</summary>
        public Node GetRoot => banner.Node;

        public Group? GetCanvasGroup => banner.CanvasGroup;
    }

    extension(WindowsManager windows)
    {
        /// <summary>The canvas on the same node; null if there is none.</summary>
        public Canvas? Canvas => windows.Node.Get<Canvas>();
    }

    public static void Show(this TabBarController tabs) => tabs.Node.Active = true;

    public static void Hide(this TabBarController tabs) => tabs.Node.Active = false;

    public static void ApplyReferenceResolution(this CanvasScalerUtil scaler) => scaler.ApplyDefaultReferenceResolution();
}
