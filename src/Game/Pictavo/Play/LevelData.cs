namespace Twinsight.Game.Pictavo;

/// <summary>The parts of a picture: its background, its groups of pieces, and what appears when it is finished.</summary>
/// <remarks>
/// The names of the nodes identify the parts. "Background", "Lines" and "Additional" contain the background, the line drawing of each group ("Line Group 2")
/// and what appears at the end. "Group 2" contains the places of its pieces, each named after its layer ("12_sky"). A place with "fx" in its name has no piece,
/// but appears when the group is complete.
/// </remarks>
public sealed class LevelData
{
    private readonly List<Node> _background = [];
    private readonly List<Node> _additional = [];
    private readonly Dictionary<string, LineAnimationFX> _lines = [];
    private readonly Dictionary<string, List<Node>> _places = [];
    private readonly string _name;

    private LevelData(string name) => _name = name;

    /// <summary>The groups that are not complete, in order. The first one is being placed.</summary>
    public List<PieceGroup> Groups { get; private set; } = [];

    /// <summary>All places in the groups, including those without a piece.</summary>
    public List<OriginalPiece> Pieces { get; } = [];

    /// <summary>The nodes that appear when the picture is finished.</summary>
    public IReadOnlyList<Node> AdditionalGroup => _additional;

    /// <summary>The number of pieces that the player places in the whole picture.</summary>
    public int PuzzleCount { get; private set; }

    /// <summary>The size of the background.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The largest drawing of the background.</summary>
    public Texture? Backdrop => _background.SelectMany(static part => part.AllBelow<Sprite>(inactive: true))
        .MaxBy(static sprite => sprite.Node.Width * sprite.Node.Height)?.Picture as Texture;

    public static LevelData Parse(Node level, PieceEvents events)
    {
        var data = new LevelData(level.Get<LevelInfo>()?.Cid ?? level.Name);
        data.CollectParts(level);
        foreach (var (name, places) in data._places) data.InitGroup(name, places, events);
        // Groups with the same number keep their order in the file.
        data.Groups = [.. data.Groups.OrderBy(static group => group.Number)];
        data.MeasureBackground();
        return data;
    }

    /// <summary>Whether the children of a node with this name are the places of pieces.</summary>
    private static bool IsGroup(string name) => name.Contains("Group ", StringComparison.Ordinal) && !name.Contains("Line Group ", StringComparison.Ordinal);

    /// <summary>Whether a place with this name has no piece, but appears when its group is complete.</summary>
    private static bool IsEffect(string name) => name.Contains("fx", StringComparison.OrdinalIgnoreCase);

    private void CollectParts(Node node)
    {
        foreach (var child in node.Children)
        {
            switch (child.Name.Trim())
            {
                case "Background":
                    foreach (var part in child.Children) part.Add(new BackAnimationFX());
                    _background.AddRange(child.Children);
                    break;
                case "Additional":
                    foreach (var part in child.Children) part.Active = false;
                    _additional.AddRange(child.Children);
                    break;
                case "Lines":
                    foreach (var line in child.Children) _lines.TryAdd(line.Name.Trim(), line.Add(new LineAnimationFX()));
                    break;
                default:
                    if (!IsGroup(node.Name)) break;
                    if (!_places.TryGetValue(node.Name, out var places)) _places[node.Name] = places = [];
                    places.Add(child);
                    break;
            }
            CollectParts(child);
        }
    }

    private void InitGroup(string name, List<Node> places, PieceEvents events)
    {
        var group = new PieceGroup(name);
        foreach (var place in places)
        {
            if (place.Get<Sprite>() is not { Picture: { } picture } sprite)
            {
                Log.Warn($"The piece {place.Name} has no sprite; it is left out of the picture {_name}.");
                continue;
            }
            var original = place.Add(new OriginalPiece(sprite));
            Pieces.Add(original);
            if (IsEffect(place.Name)) group.AddEffect(original);
            else if (place.Get<PieceInfo>() is { } info) group.DraggablePieces.Add(DraggablePiece.Create(place, original, picture, info.Id, events));
            else Log.Warn($"The piece {place.Name} has no id, which is needed to save it; it is left out of the picture {_name}.");
        }
        group.PreparePieces();
        // A group without pieces could never be completed, and would block the groups after it.
        if (group.PiecesCount == 0)
        {
            group.GroupCompleted();
            return;
        }
        if (_lines.TryGetValue("Line " + name, out var line)) line.SubscribeToGroup(group, events);
        PuzzleCount += group.PiecesCount;
        Groups.Add(group);
    }

    private void MeasureBackground()
    {
        Vector2 min = default, max = default;
        foreach (var part in _background)
        {
            (min, max) = (Vector2.Min(min, part.Position - part.Size / 2), Vector2.Max(max, part.Position + part.Size / 2));
        }
        Size = max - min;
    }
}
