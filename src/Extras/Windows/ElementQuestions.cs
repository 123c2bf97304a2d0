namespace Twinsight.Framework.UI.Elements;

/// <summary>Where the parts of elements are, and other names for what these do.</summary>
public static class ElementQuestions
{
    extension<TView>(BaseBanner<TView> banner) where TView : class
    {
        /// <summary>What comes and goes.</summary>
        public Node GetRoot => banner.Node;

        public Group? GetCanvasGroup => banner.CanvasGroup;
    }

    extension(WindowsManager windows)
    {
        /// <summary>The canvas on the same node, if there is one.</summary>
        public Canvas? Canvas => windows.Node.Get<Canvas>();
    }

    public static void Show(this TabBarController tabs) => tabs.Node.Active = true;

    public static void Hide(this TabBarController tabs) => tabs.Node.Active = false;

    public static void ApplyReferenceResolution(this CanvasScalerUtil scaler) => scaler.ApplyDefaultReferenceResolution();
}
