using System.Text.Json.Serialization;

namespace Twinsight.Awards;

/// <summary>A package with the pictures of some awards, as the awards server names it and the cabinet remembers it.</summary>
public sealed class AwardsGraphicPackage
{
    /// <summary>Also the name of its file.</summary>
    public int id { get; set; }

    public string updated_at { get; set; } = "";

    /// <summary>Its path below the address from which packages come.</summary>
    public string url { get; set; } = "";

    public int size { get; set; }

    public QvrTextureType in_pack_type { get; set; } = QvrTextureType.ETC;

    /// <summary>What the package could not know by anything is no picture.</summary>
    public List<AwardsGraphicPackageItem> awards { get; set => field = value.FindAll(static item => item.name.Length > 0 || item._hash != 0); } = [];
}

/// <summary>The picture of one award in a package.</summary>
public sealed class AwardsGraphicPackageItem
{
    /// <summary>The award.</summary>
    public string id { get; set; } = "";

    /// <summary>The picture.</summary>
    public string name { get; set; } = "";

    public uint _hash { get; set; }

    /// <summary>What the package knows the picture by.</summary>
    [JsonIgnore]
    public uint hash => _hash != 0 ? _hash : _hash = HashValue.Hash(name);
}

/// <summary>What the awards server answers when it is asked for the pictures of some awards.</summary>
public sealed class AwardsGraphicCatalog
{
    public List<AwardsGraphicPackage>? content { get; set; }
}

/// <summary>What the awards server answers when it is asked from where packages come.</summary>
public sealed class CdnResponse
{
    public CdnResponseUrls? content { get; set; }
}

public sealed class CdnResponseUrls
{
    public List<string>? api { get; set; }
}
