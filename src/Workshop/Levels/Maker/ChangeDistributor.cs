namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Distributes a picture's possible changes among generated levels, like cards: 25 consecutive levels share one deck.</summary>
/// <remarks>
/// If a picture has enough changes, each of them is in at most a quarter of a deck's levels. Each change also belongs to every second level, at any difficulty.
/// The changes that the previous level may contain are therefore known without generating it.
/// </remarks>
internal sealed class ChangeDistributor
{
    public const int LevelsPerDeck = 25;

    // The number of attempts to improve a level by replacing some of its changes.
    private const int Rounds = 240;

    // The costs of a change that earlier levels of the deck have used, and of another change of the same thing. Use in more than a quarter of the levels is
    // expensive.
    private const int UseCost = 800, UseOfThingCost = 100, MaxUses = LevelsPerDeck / 4, ExtraUseCost = 200_000;

    // The costs of less interesting changes: those of colour or size, those of things that weren't drawn for the place, and those of guests.
    private const int PlainCost = 5000, StrayCost = 5000, GuestCost = 80;

    // The maximum random cost. Without it, all decks of a picture would begin with the same few changes.
    private const uint MaxRandomCost = 8000;

    // The costs of changes at other levels' spots; higher for those of the levels directly before and after, because returning players look first where they
    // found something the last time.
    private const int OtherTurnCost = 3000, NeighbourCost = 30_000;

    private readonly string _picture;
    private readonly ComparedChanges _compared;

    // The turn of each change's spot, and the turn of the change itself (see SpotTurns).
    private readonly int[] _spots, _turns;

    // The fixed cost of each change for being less interesting.
    private readonly int[] _dullness;

    // For each change, the percentage of the picture's changes that are harder to find.
    private readonly int[] _ease;

    // 1 for changes that the drawn level of the other hour contains. They count as used once before, because players may know them.
    private readonly int[] _drawn;

    public ChangeDistributor(string picture, Scene scene, ComparedChanges compared, SpotTurns turns)
    {
        (_picture, _compared) = (picture, compared);
        var changes = compared.Changes;
        var things = changes.Select(change => scene.Puts[change.Thing]).ToArray();
        _drawn = [.. changes.Zip(things, static (change, thing) => thing.DrawnChanges.Contains(change.Kind, StringComparison.Ordinal) ? 1 : 0)];
        _ease = [.. changes.Select(change => 100 * changes.Count(other => other.Ease < change.Ease) / changes.Count)];
        _dullness = [.. changes.Select((change, c) =>
            (things[c].IsGuest ? GuestCost : 0) + (change.IsPlain ? PlainCost : 0) + (compared.IsStray[c] ? StrayCost : 0))];
        _spots = [.. things.Select(thing => turns.GetTurn(thing.Position))];
        _turns = [.. _spots];
        // Every second change of a spot belongs to the levels in between, so that something else differs there when the spot is used again.
        foreach (var alike in Enumerable.Range(0, _turns.Length)
            .GroupBy(c => (turns.SpotAt(things[c].Position), IsDull: changes[c].IsPlain || compared.IsStray[c] || compared.IsObviousGap[c])))
            foreach (int c in alike.Where(static (_, place) => place % 2 == 1)) _turns[c]++;
    }

    /// <summary>Returns the changes of each level in a deck, in order.</summary>
    /// <param name="difficulty">See <see cref="LevelSource.Difficulty"/>.</param>
    public IEnumerable<IReadOnlyList<int>> CreateDeck(uint number, float difficulty)
    {
        int[] uses = [.. _drawn];
        for (uint i = 0; i < LevelsPerDeck; i++)
        {
            var selection = SelectChanges(uses, GetDeckSeed(number) ^ StableHash.Number(i), SpotTurns.GetTurn((int)(number * LevelsPerDeck + i)), difficulty);
            yield return selection;
            foreach (int c in selection) uses[c]++;
        }
    }

    /// <summary>Returns the random seed of a deck, which is the same for all difficulties.</summary>
    public uint GetDeckSeed(uint number) => StableHash.Text($"{_picture} {number}");

    /// <summary>Whether the levels before and after a level with this turn may contain a change.</summary>
    public bool IsUsedByNeighbours(int change, int turn) => !SpotTurns.MayShareSpots(_turns[change], turn);

    private IReadOnlyList<int> SelectChanges(int[] uses, uint lot, int turn, float difficulty)
    {
        int[] costs = Costs(uses, lot, turn, difficulty);
        bool[] isMet = [.. costs.Select((_, c) => IsUsedByNeighbours(c, turn))];
        ChangeSelection best = new(_compared, costs, isMet, difficulty), next = new(_compared, costs, isMet, difficulty);
        // Always taking the cheapest changes leaves few options at the end, and always the same ones. So each round replaces a fifth to a half of the changes
        // with others that fit, and keeps the result if it is better.
        for (uint round = 0; round < Rounds; round++)
        {
            next.Fill(best, c => StableHash.Number(lot ^ StableHash.Number(round << 16 ^ (uint)c)) % (2 + round % 4) == 0);
            if (next.Cost <= best.Cost) (best, next) = (next, best);
        }
        if (best.IsValidLevel) return best.Chosen;
        int things = _compared.Changes.DistinctBy(static change => change.Thing).Count();
        throw new InvalidDataException($"{_picture} has too few possible changes for a generated level ({costs.Length}, of {things} things): "
            + "add guests to its scene, especially where there are none yet");
    }

    private int[] Costs(int[] uses, uint lot, int turn, float difficulty)
    {
        var changes = _compared.Changes;
        var usesOfThing = new Dictionary<int, int>();
        for (int c = 0; c < uses.Length; c++) usesOfThing[changes[c].Thing] = usesOfThing.GetValueOrDefault(changes[c].Thing) + uses[c];
        // A hard level needs changes that are hard to find, while an easy level can use any change that isn't.
        int asked = (int)MathF.Round(difficulty * 100), wanted = 100 - asked, unfit = 30 + 5 * asked / 2;
        if (difficulty >= ChangeSelection.Steep) (wanted, unfit) = (0, 3 * unfit);
        int[] costs = new int[uses.Length];
        for (int c = 0; c < costs.Length; c++)
        {
            int ofThing = usesOfThing[changes[c].Thing];
            costs[c] = UseCost * uses[c] * uses[c] + UseOfThingCost * ofThing * ofThing + ExtraUseCost * Math.Max(0, uses[c] + 1 - MaxUses)
                + unfit * Math.Abs(_ease[c] - wanted) + _dullness[c] + (int)(StableHash.Number(lot ^ StableHash.Number((uint)c)) % MaxRandomCost)
                + (_spots[c] == turn ? 0 : SpotTurns.MayShareSpots(_spots[c], turn) ? OtherTurnCost : NeighbourCost);
        }
        return costs;
    }
}
