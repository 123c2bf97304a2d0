namespace Twinsight.Framework.UI.Windows;

/// <summary>Blueprints that are named but not given: a downloaded package says with this which of the built-in windows it uses.</summary>
public sealed class UiSceneSettingsLazy : UiSceneSettingsBase
{
    public DeviceBlueprintsLazy Phone { get; init; } = new();

    public DeviceBlueprintsLazy Tablet { get; init; } = new();

    public override Blueprint? GetViewController(Type type, bool isTablet) =>
        Own(isTablet).GetViewController(type) ?? Own(!isTablet).GetViewController(type);

    public override Blueprint? GetBlueprint<T>(bool isTablet) where T : class => Own(isTablet).FindObject<T>() ?? Own(!isTablet).FindObject<T>();

    public override Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation) => Own(isTablet).GetView(type) ?? Own(!isTablet).GetView(type);

    public override bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class => Replace(Own(isTablet).Objects, blueprint.Type, blueprint);

    public override bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class => Replace(Own(isTablet).ViewControllers, typeof(T), blueprint);

    public override bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class => Replace(Own(isTablet).Views, typeof(T), blueprint);

    public override IEnumerable<Blueprint> GetAllVc(bool isTablet) => Own(isTablet).GetAllVc();

    public override IEnumerable<Blueprint> GetAllView(bool isTablet) => Own(isTablet).GetAllViews();

    public override IEnumerable<Blueprint> GetAllBlueprints(bool isTablet) => Own(isTablet).GetAllObjects();

    /// <summary>Adds everything that other settings have, after what is here already.</summary>
    public void CopyFrom(UiSceneSettingsBase? uiSceneSettings)
    {
        if (uiSceneSettings == null) return;
        Phone.CopyFrom(uiSceneSettings, isTablet: false);
        Tablet.CopyFrom(uiSceneSettings, isTablet: true);
    }

    private static bool Replace(List<ViewData> list, Type type, Blueprint blueprint)
    {
        int index = DeviceBlueprintsLazy.FindIndex(list, type);
        if (index >= 0) list[index] = list[index] with { View = blueprint };
        return index >= 0;
    }

    private DeviceBlueprintsLazy Own(bool isTablet) => isTablet ? Tablet : Phone;
}
