namespace Twinsight.Framework.UI.Windows;

/// <summary>What a player sees of a window whose controller is an object of its own.</summary>
public interface IWindowView
{
    QuorUiMultiTouch MultiTouch { get; }

    bool IsStatusBar { get; }

    StatusBarStyle StatusBar { get; }

    bool IsOneOff { get; }

    SafeAreaBase? SafeArea { get; }

    /// <summary>The orientations that it is made for.</summary>
    QuorScreenOrientation Orientation { get; set; }

    void Init();

    void Show(bool playAnimation, Action? onComplete);

    void Hide(bool playAnimation, Action? onComplete);

    void Subscribe();

    void Unsubscribe();

    /// <summary>Sets what is called when the view is destroyed.</summary>
    void SetFinalizeCallback(Action callback);

    void Unload();
}
