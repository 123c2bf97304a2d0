namespace Twinsight.Game;

/// <summary>Identifies a file from the content server, regardless of where copies of it are stored.</summary>
/// <param name="Name">The name of a picture or package, or the same text as <paramref name="Url"/>.</param>
/// <param name="Url">The path of the file; for most files the path of its level.</param>
/// <remarks>Two ids with the same <see cref="Url"/> are equal, so the archive and the layout of a level count as one file.</remarks>
public sealed record Uid(string Name, string Url, DataTypes Type)
{
    public bool Equals(Uid? other) => other?.Url == Url;

    public override int GetHashCode() => Url.GetHashCode();
}

/// <summary>The type of a file, which determines the folder where the file is stored.</summary>
public enum DataTypes
{
    Content,
    ContentJson,
    ContentZip,
    ContentQvr,
    LevelJson,
    LevelImage,
    LevelBgImage,
    LevelImagePath,
    LevelZip,
    LevelBundle,
    /// <summary>The folder of an unpacked level.</summary>
    LevelPath,
    LevelsFolder,
    CrossPromoVideo,
    CrossPromoJson,
    DcJson,
    DcCupCompletedSprite,
    DcTutorialSprite,
    EventFrame,
    EventPostcard,
    ColorPreviewPacksInfoJson,
    GrayPreviewPacksInfoJson,
    ColorPreviewPacksInfoQvr,
    GrayPreviewPacksInfoQvr,
    PreviewPack,
    PremiumContentJson,
    PremiumContentQvr,
    PaintpairContentQvr,
}

/// <summary>The place from which a file is read.</summary>
public enum DownloadSource
{
    /// <summary>A file path in the data folder.</summary>
    LocalData,
    /// <summary>A file in the data folder, addressed by a URL so that it can be loaded like a download.</summary>
    LocalDataLumenWebRequest,
    /// <summary>A file shipped with the program.</summary>
    StreamingAssetData,
    /// <summary>A file on the content server.</summary>
    WebData,
    /// <summary>The small file on the content server that holds the version number of the actual file.</summary>
    WebDataVersionFile,
}
