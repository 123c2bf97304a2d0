namespace Twinsight.Framework.UI.Windows;

/// <summary>Several settings as one: the first that has an answer gives it.</summary>
public sealed class UiSceneSettingsAggregate(params IReadOnlyList<UiSceneSettingsBase> settings) : UiSceneSettingsBase
{
    public override Blueprint? GetViewController(Type type, bool isTablet) => First(s => s.GetViewController(type, isTablet));

    public override Blueprint? GetBlueprint<T>(bool isTablet) where T : class => First(s => s.GetBlueprint<T>(isTablet));

    public override Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation) => First(s => s.GetView(type, isTablet, orientation));

    public override bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class => settings.Any(s => s.ReplaceBlueprint<T>(blueprint, isTablet));

    public override bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class => settings.Any(s => s.ReplaceViewController<T>(blueprint, isTablet));

    public override bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class => settings.Any(s => s.ReplaceView<T>(blueprint, isTablet));

    public override IEnumerable<Blueprint> GetAllVc(bool isTablet) => settings.SelectMany(s => s.GetAllVc(isTablet));

    public override IEnumerable<Blueprint> GetAllView(bool isTablet) => settings.SelectMany(s => s.GetAllView(isTablet));

    public override IEnumerable<Blueprint> GetAllBlueprints(bool isTablet) => settings.SelectMany(s => s.GetAllBlueprints(isTablet));

    private Blueprint? First(Func<UiSceneSettingsBase, Blueprint?> ask)
    {
        foreach (var member in settings)
            if (ask(member) is { } found) return found;
        return null;
    }
}
