using System.Text.Json.Serialization;

namespace Twinsight.Awards;

/// <summary>A package with the pictures of some awards, as sent by the awards server and saved by the cabinet.</summary>
public sealed class AwardsGraphicPackage
{
    /// <summary>The package's number; also its file name.</summary>
    public int id { get; set; }

    public string updated_at { get; set; } = "";

    /// <summary>The path relative to the download server.</summary>
    public string url { get; set; } = "";

    public int size { get; set; }

    public QvrTextureType in_pack_type { get; set; } = QvrTextureType.ETC;

    /// <summary>The pictures in the package. Entries with neither a name nor a hash are removed.</summary>
    public List<AwardsGraphicPackageItem> awards { get; set => field = value.FindAll(static item => item.name.Length > 0 || item._hash != 0); } = [];
}

/// <summary>The picture of one award in a package.</summary>
public sealed class AwardsGraphicPackageItem
{
    /// <summary>The award's id.</summary>
    public string id { get; set; } = "";

    /// <summary>The picture's name in the package.</summary>
    public string name { get; set; } = "";

    public uint _hash { get; set; }

    /// <summary>The hash that identifies the picture in the package.</summary>
    [JsonIgnore]
    public uint hash => _hash != 0 ? _hash : _hash = HashValue.Hash(name);
}

/// <summary>The awards server's answer to a request for pictures.</summary>
public sealed class AwardsGraphicCatalog
{
    public List<AwardsGraphicPackage>? content { get; set; }
}

/// <summary>The awards server's answer to a request for download servers.</summary>
public sealed class CdnResponse
{
    public CdnResponseUrls? content { get; set; }
}

public sealed class CdnResponseUrls
{
    public List<string>? api { get; set; }
}
