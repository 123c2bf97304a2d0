/*
 * Connects an alert's data with its view and the back key. Open has to come first, because it
 * stores what showing and subscribing read; without data both leave texts and buttons alone.
 */
namespace Twinsight.Framework.UI.Windows;

/// <summary>The alert of the feature modules: a title, a text, and one or two buttons.</summary>
public sealed class QuorPopupController : AbstractWindowController<QuorPopupView>, IOpen<QuorPopupData>
{
    private QuorPopupData? _data;

    public override string? ScreenId => _data?.ScreenId;

    public void Open(QuorPopupData value)
    {
        _data = value;
        // Null also clears the order that an earlier alert may have set.
        _view.Node.Order = value.OverrideSorting ? value.SortingOrder : null;
    }

    protected override void OnShow(bool playAnimation, Action? onComplete)
    {
        if (_data != null) _view.SetTexts(_data);
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnSubscribe()
    {
        if (_data == null) return;
        if (_data.Button1Data.ButtonClick is { } first) _view.Button1.Subscribe(first);
        if (_data.Button2Data?.ButtonClick is { } second) _view.Button2.Subscribe(second);
        // Unless the data sets its own action, this is the first button's.
        _manager.OnEscape = _data.BackButtonClick;
    }
}
