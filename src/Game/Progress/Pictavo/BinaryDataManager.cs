namespace Twinsight.Game;

/// <summary>Reads and writes the two files of the game of picture pieces. One that is missing or damaged counts as empty.</summary>
public static class BinaryDataManager
{
    private const string Folder = "BinaryData", PlayerFile = "player_data", LevelsFile = "levels_data";

    public static PlayerDataContainer GetPlayerDataContainer() => Read<PlayerDataContainer>(PlayerFile);

    public static LevelsDataContainer GetLevelsDataContainer() => Read<LevelsDataContainer>(LevelsFile);

    public static void SetPlayerDataContainer(PlayerDataContainer data) => Write(PlayerFile, data);

    public static void SetLevelsDataContainer(LevelsDataContainer data) => Write(LevelsFile, data);

    /// <summary>Finds out beside the game how both files are written: the first time, that takes half a frame.</summary>
    public static void Prepare() => App.Current.Workers.Run(static () =>
    {
        GeneratedContainer<PlayerDataContainer>.SerializeContainer(new PlayerDataContainer());
        var level = new LevelDataModel { MatchedPiecesIds = [""] };
        GeneratedContainer<LevelsDataContainer>.SerializeContainer(new LevelsDataContainer { LevelsData = new() { [0] = level } });
    });

    private static string PathOf(string file) => Path.Combine(App.Current.Files.DataFolder, Folder, file);

    private static T Read<T>(string file) where T : class, new() =>
        App.Current.Saves.Read(PathOf(file), static bytes => GeneratedContainer<T>.DeserializeContainerSafe(bytes, out var data, out _) ? data : null)
            ?? new T();

    private static void Write<T>(string file, T data) where T : class, new() =>
        App.Current.Saves.Write(PathOf(file), GeneratedContainer<T>.SerializeContainer(data));
}
