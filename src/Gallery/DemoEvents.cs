using Twinsight.Framework.Net.ContentSystem;
using Twinsight.LiveOps;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Events;

namespace Twinsight.Gallery;

/// <summary>The events that come with the game, for the gallery's pages.</summary>
internal static class DemoEvents
{
    // Painting an event's package takes a moment, and pages are rebuilt often.
    private static readonly Dictionary<string, byte[]> Packs = [];

    public static LiveOpsBundleData Lanterns => Read("lanterns");

    public static LiveOpsBundleData Harbour => Read("harbour");

    public static LiveOpsBundleData Winter => Read("snow");

    public static LiveOpsBundleData Whales => Read("whales");

    public static LiveOpsBundleData Yeti => Read("yeti");

    /// <summary>Returns a stage's levels: the first ones complete, the next one untouched and the one after that half done.</summary>
    public static IReadOnlyList<LiveOpsLevel> Levels(int count, int done) => [.. Enumerable.Range(0, count).Select(i => new LiveOpsLevel
    {
        LevelNum = i + 1, Difficulty = 1 + i % 3, Progress = i < done ? 1 : i == done + 1 ? 0.5f : 0, State = i < done
            ? LiveOpsLevelState.Complete
            : LiveOpsLevelState.Unlocked,
    })];

    private static LiveOpsBundleData Read(string name)
    {
        string art = AppContext.BaseDirectory, file = Path.Combine(App.Current.Files.Folder, "events", name + ".qvr");
        lock (Packs)
        {
            if (!Packs.TryGetValue(name, out byte[]? pack))
            {
                var ev = LiveEvent.All(Path.Combine(art, "events")).Find(ev => ev.Name == name)
                    ?? throw new InvalidOperationException($"There is no event '{name}'.");
                Packs[name] = pack = new EventPacks(new EventPictures(art), new EventLevels(Path.Combine(art, "levels"))).CreateLookPack(ev);
            }
            Files.Replace(file, pack);
            return AssetPackage.Load<LiveOpsBundleData>(file) ?? throw new InvalidOperationException($"The package of the event '{name}' can't be read.");
        }
    }
}
