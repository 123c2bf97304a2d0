namespace Twinsight.Bench.Windows;

/// <summary>A window with a long list of settings.</summary>
internal sealed class ListController : AbstractWindowController<ListView>
{
    public override string ScreenId => "List";

    protected override void OnSubscribe() => _view.Done.Subscribe(() => _manager.Back());
}
