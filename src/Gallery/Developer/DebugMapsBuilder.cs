/*
 * Puts a map with made-up stages behind the panel's content and drives it from buttons. Build has
 * to run before the other actions, since they reach the map through a property that throws without
 * one; Close can run at any time. Level indexes count from 0 across all stages, and StageOf finds
 * the stage of an index.
 */
using Twinsight.LiveOps;

namespace Twinsight.Gallery;

/// <summary>Opens a long test map in the running event's style, so that developers needn't win fifty levels to see one.</summary>
internal sealed class DebugMapsBuilder : Component
{
    /// <summary>
    /// Must stay below the sum of Stages, 52, because the level at this index becomes the current
    /// one.
    /// </summary>
    private const int DoneLevels = 49;

    private static readonly int[] Stages = [10, 12, 14, 16];

    private MapController? _map;

    private MapController Map => _map.IsAlive() ? _map : throw new InvalidOperationException("There is no map yet: build one first.");

    public static void Build(DeveloperRows rows)
    {
        // The component lives on the page's node, so destroying that node also closes the map.
        var maps = rows.Node.Add(new DebugMapsBuilder());
        rows.Title("Test map");
        var build = rows.AddRow("Map over the game");
        rows.AddButton(build, "Close", () => Do(maps.Close, "The map is closed."));
        rows.AddButton(build, "Build", () => Do(maps.Build, "Click a level to win it."));
        rows.AddButtonRow($"The first {DoneLevels} levels", "Complete", () => Do(maps.Complete49, $"{DoneLevels} levels are won."));
        rows.AddButtonRow("The first bridge", "Go", () => Do(maps.GoToBridge, "The map shows the first bridge."));
        rows.Number("Level number", 30, "Go", level => Do(() => maps.GoToLevel(level), $"The map shows level {level}."));
        rows.AddButtonRow("Build, complete and go to the bridge", "Do all", () => Do(maps.DoAll, "The map shows the first bridge."));

        static string Do(Action what, string done)
        {
            what();
            return done;
        }
    }

    protected override void OnDestroy() => Close();

    private void Build()
    {
        Close();
        // By now the old map is closed; without a PanelLayer above, no new one takes its place.
        if (Node.GetAbove<PanelLayer>() is not { } layer) return;
        var screen = new Node("Map", layer.Content).Stretch();
        screen.ToBack();
        _map = MapController.Put(screen);
        // Prefers the running event's look, then that of the demo event, then the default
        // settings.
        var look = ProjectContext.Require<LiveOpsController>().CurrentEvent?.BundleData?.Map ?? DemoEvents.Lanterns.Map ?? new MapVisualSettings();
        _map.CreateMap(new MapBuildSettings { LevelsByStage = Stages }, look, OnCellClick);
        _map.GoToLevel(0, 0);
    }

    private void Complete49()
    {
        for (int i = 0; i < DoneLevels; i++) Map.SetLevelState(i, MapLevelStateType.Done);
        Map.SetLevelState(DoneLevels, MapLevelStateType.Current);
    }

    private void GoToBridge() => Map.GoToBridge(0);

    private void GoToLevel(int number)
    {
        // Turns a number from 1 to 52 into an index; 30 becomes index 29, which lies in stage 2.
        int index = Math.Clamp(number, 1, Stages.Sum()) - 1;
        Map.GoToLevel(index, StageOf(index), isAnimated: true);
    }

    private void DoAll()
    {
        Build();
        Complete49();
        GoToBridge();
    }

    private void Close()
    {
        if (_map.IsAlive()) _map.Node.Parent?.Destroy();
        _map = null;
    }

    private void OnCellClick(int index)
    {
        Map.SetLevelState(index, MapLevelStateType.Done, isAnimated: true);
        // The last level has no successor, and StageOf(52) would read past the end of Stages.
        if (index + 1 == Stages.Sum()) return;
        Map.SetLevelState(index + 1, MapLevelStateType.Current, isAnimated: true);
        int stage = StageOf(index);
        // The bridge opens only when the next level is in another stage: index 9 is in stage 0 and
        // index 10 in stage 1, so winning index 9 unlocks bridge 0 unless it is already open.
        if (StageOf(index + 1) != stage && !Map.Bridges[stage].IsUnlocked) Map.RunUnlockAnimation(stage, static () => { });
    }

    private static int StageOf(int level)
    {
        // Subtracts whole stages until the rest fits: 29 - 10 - 12 = 7, which is below 14, so the
        // stage is 2.
        int stage = 0;
        while (level >= Stages[stage]) level -= Stages[stage++];
        return stage;
    }
}
