namespace Twinsight.Game;

/// <summary>Names a file that the game gets from the content server, wherever a copy of it lies.</summary>
/// <param name="Name">The name of a picture or a package, or the same as the address.</param>
/// <param name="Url">The address, as a rule that of a level.</param>
/// <remarks>Two are the same when their addresses are: a level's archive and its layout count as one.</remarks>
public sealed record Uid(string Name, string Url, DataTypes Type)
{
    public bool Equals(Uid? other) => other?.Url == Url;

    public override int GetHashCode() => Url.GetHashCode();
}

/// <summary>What kind of file it is; that decides where it lies.</summary>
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

/// <summary>Where a copy of a file is.</summary>
public enum DownloadSource
{
    /// <summary>A path in the data folder.</summary>
    LocalData,
    /// <summary>The same as an address that can be downloaded.</summary>
    LocalDataLumenWebRequest,
    /// <summary>Among what came with the program.</summary>
    StreamingAssetData,
    /// <summary>On the content server.</summary>
    WebData,
    /// <summary>The number beside it on the content server, which tells one version from another.</summary>
    WebDataVersionFile,
}
