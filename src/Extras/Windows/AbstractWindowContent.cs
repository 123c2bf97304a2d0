namespace Twinsight.Framework.UI.Elements;

/// <summary>The base of a part of a window that receives the same lifecycle calls as the window's view.</summary>
public abstract class AbstractWindowContent : Component
{
    public abstract void OnInit(object? data);
    public abstract void OnSubscribe();
    public abstract void OnUnsubscribe();
    public abstract void ShowLogic();
    public abstract void HideLogic();
    public abstract void OnUnload();
    public abstract void OnOrientationChanged();
}
