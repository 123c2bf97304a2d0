namespace Twinsight.Game;

/// <summary>Holds the pieces that a level's two pictures are put together from.</summary>
public sealed class Skins
{
    public List<Slot> slots = [];
}
