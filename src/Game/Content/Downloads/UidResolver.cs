namespace Twinsight.Game;

/// <summary>Returns the location of each content file: on the server, in the data folder, or among the files shipped with the program.</summary>
public sealed class UidResolver(IQuorAbController? abController, AppVersionHelper? appVersion)
{
    /// <summary>The address of the content server, without a "/" at the end. Set at program start.</summary>
    public static string ContentLink { get; set; } = "";

    /// <summary>Returns the path or URL of a file.</summary>
    /// <exception cref="UnsafePathException">The name would lead to a file outside the game's content.</exception>
    public string GetPath(Uid uid, DownloadSource source) => source switch
    {
        DownloadSource.LocalData => ResolveInside(App.Current.Files.DataFolder, uid, GetRelativePath(uid, false)),
        DownloadSource.LocalDataLumenWebRequest => Files.AddressOf(ResolveInside(App.Current.Files.DataFolder, uid, GetRelativePath(uid, false))),
        DownloadSource.StreamingAssetData => ResolveInside(App.Current.Files.PackagedFolder, uid, GetRelativePath(uid, true)),
        DownloadSource.WebData => ContentLink + GetRelativePath(uid, false),
        DownloadSource.WebDataVersionFile => ContentLink + GetRelativePath(uid, false) + ".version",
        _ => throw new ArgumentOutOfRangeException(nameof(source), source, "There is no path for this source."),
    };

    /// <summary>Returns the full path of a file. Names come from downloaded lists, so a path outside the content folders is rejected.</summary>
    private static string ResolveInside(string root, Uid uid, string place)
    {
        string? path = Files.Resolve(root, place[1..]);
        // On some systems file names ignore case, so "Save" is the same folder.
        if (path == null || (path + Path.DirectorySeparatorChar).StartsWith(
            ApplicationUtils.SaveDirectory + Path.DirectorySeparatorChar, StringComparison.OrdinalIgnoreCase))
            throw new UnsafePathException($"The {uid.Type} '{uid.Url}' ('{uid.Name}') has a path outside the game's content; no file is read or changed.");
        return path;
    }

    private string GetRelativePath(Uid uid, bool isPackaged)
    {
        string packaged = isPackaged ? "/android" : "";
        string place = uid.Type switch
        {
            DataTypes.Content => GetContentFolder(true),
            DataTypes.ContentJson => GetContentFolder(true) + "/levels_main.json",
            DataTypes.ContentZip => GetContentFolder(true) + "/levels_main.zip",
            DataTypes.ContentQvr => GetContentFolder(true) + "/levels_main.qvr",
            DataTypes.PremiumContentJson => GetContentFolder(false) + "/levels_prem.json",
            DataTypes.PremiumContentQvr => GetContentFolder(false) + "/levels_prem.qvr",
            DataTypes.PaintpairContentQvr => GetContentFolder(false) + "/levels_art.qvr",
            DataTypes.LevelJson => uid.Url + "/level.json",
            DataTypes.LevelImage => $"{uid.Url}/images/{uid.Name}.png",
            DataTypes.LevelBgImage => $"{uid.Url}/images/{uid.Name}.jpg",
            DataTypes.LevelImagePath => uid.Url + "/images/",
            DataTypes.LevelZip => packaged + uid.Url + ".zip",
            DataTypes.LevelBundle => packaged + uid.Url + ".bundle",
            DataTypes.LevelPath => uid.Url + "/",
            DataTypes.LevelsFolder or DataTypes.CrossPromoVideo => uid.Url,
            DataTypes.CrossPromoJson => "/CrossPromoTest/CrossPromoSettings.json",
            DataTypes.DcJson => "/dc_10.json",
            DataTypes.DcCupCompletedSprite => $"/DCCupsGraphics/cup_completed_{uid.Name}.png",
            DataTypes.DcTutorialSprite => $"/DCTutorContent/tutor_{uid.Name}.png",
            DataTypes.EventFrame or DataTypes.EventPostcard => "/events/" + uid.Url,
            DataTypes.ColorPreviewPacksInfoJson => "/previews/color/preview_packs.json",
            DataTypes.GrayPreviewPacksInfoJson => "/previews/gray/preview_packs.json",
            DataTypes.ColorPreviewPacksInfoQvr => "/previews/color/preview_packs.qvr",
            DataTypes.GrayPreviewPacksInfoQvr => "/previews/gray/preview_packs.qvr",
            DataTypes.PreviewPack => packaged + uid.Url + ".qvr",
            _ => throw new ArgumentOutOfRangeException(nameof(uid), uid.Type, "There is no path for files of this type."),
        };
        // Without the slash, the path would become part of the server's host name.
        return place.StartsWith('/')
            ? place
            : throw new UnsafePathException($"The address '{uid.Url}' of a {uid.Type} does not begin with '/'; nothing is loaded.");
    }

    /// <summary>Returns the folder of the level catalogues, which depends on the player's A/B test groups and first installed version.</summary>
    private string GetContentFolder(bool hasGroups)
    {
        if (RemoteValues.IsInstallVersion101.Value == 1) return "/qvr/101";
        if (hasGroups && abController != null && FindGroupFolder(abController) is { } folder) return folder;
        return appVersion?.IsFirstInstallVersionEqualOrHigher_2_7_0_android != false ? "/versions/2.7.0" : "/versions/2.5.0";
    }

    private static string? FindGroupFolder(IQuorAbController abController)
    {
        if (abController.GetGroup<AbTests.ab_diffcount_early_new>() is var early and AbTests.ab_diffcount_early_new.ab_diffcount_early_new_on)
            return Folder(early);
        return FolderOf<AbTests.ab_diffcount2>() ?? FolderOf<AbTests.ab_diffcount3>() ?? FolderOf<AbTests.ab_newcore>() ?? FolderOf<AbTests.ab_dynamicdiff>();

        // The first group of each of these tests is for players who don't take part.
        string? FolderOf<T>() where T : struct, Enum => abController.GetGroup<T>() is var group && !group.Equals(default(T)) ? Folder(group) : null;

        static string Folder<T>(T group) where T : struct, Enum => $"/ab_tests/{typeof(T).Name}/{group}";
    }
}

/// <summary>Thrown when a name from outside would lead to a file that is not part of the game's content.</summary>
public sealed class UnsafePathException(string message) : IOException(message);
