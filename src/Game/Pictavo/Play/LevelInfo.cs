using System.Globalization;

namespace Twinsight.Game.Pictavo;

/// <summary>Says which picture stands below its node.</summary>
public sealed class LevelInfo(BundleInfo info) : Component
{
    /// <summary>Tells the picture from all others, whatever its file is called.</summary>
    public string Cid => string.Create(CultureInfo.InvariantCulture, $"{info.number:00000}{info.date}{info.artist}");
}

/// <summary>Says which piece belongs to the place on its node.</summary>
public sealed class PieceInfo(BundlePiece info) : Component
{
    /// <summary>Under this a placed piece is saved.</summary>
    public string Id { get; } = string.Create(CultureInfo.InvariantCulture, $"{info.number}{info.idByTime}");
}
