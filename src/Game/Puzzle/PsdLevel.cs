namespace Twinsight.Game;

/// <summary>A level's layout, as the file "level.json" of its archive says it.</summary>
public sealed class PsdLevel
{
    public Skins skins = new();
}
