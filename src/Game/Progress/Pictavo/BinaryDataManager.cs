namespace Twinsight.Game;

/// <summary>Reads and writes the two save files of the picture-pieces game. A missing or damaged file is read as empty.</summary>
public static class BinaryDataManager
{
    private const string Folder = "BinaryData", PlayerFile = "player_data", LevelsFile = "levels_data";

    public static PlayerDataContainer GetPlayerDataContainer() => Read<PlayerDataContainer>(PlayerFile);

    public static LevelsDataContainer GetLevelsDataContainer() => Read<LevelsDataContainer>(LevelsFile);

    public static void SetPlayerDataContainer(PlayerDataContainer data) => Write(PlayerFile, data);

    public static void SetLevelsDataContainer(LevelsDataContainer data) => Write(LevelsFile, data);

    /// <summary>Prepares the serializers of both files on a background thread, because their first use takes half a frame.</summary>
    public static void PrepareSerializers() => App.Current.Workers.Run(static () =>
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
