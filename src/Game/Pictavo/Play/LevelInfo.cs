using System.Globalization;

namespace Twinsight.Game.Pictavo;

/// <summary>Holds the id of the picture below its node.</summary>
public sealed class LevelInfo(BundleInfo info) : Component
{
    /// <summary>The unique id of the picture, which doesn't depend on the name of its file.</summary>
    public string Cid => string.Create(CultureInfo.InvariantCulture, $"{info.number:00000}{info.date}{info.artist}");
}

/// <summary>Holds the id of the piece that belongs to its node.</summary>
public sealed class PieceInfo(BundlePiece info) : Component
{
    /// <summary>The id under which the placed piece is saved.</summary>
    public string Id { get; } = string.Create(CultureInfo.InvariantCulture, $"{info.number}{info.idByTime}");
}
