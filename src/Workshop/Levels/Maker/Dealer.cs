namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Deals a picture's changes like hands of cards: those of 25 levels in a row come from one deck.</summary>
/// <remarks>
/// As long as a picture has enough, none of them comes in more than a quarter of a deck. And each belongs to every second level, whatever
/// deck or difficulty that has: so what the level before may have had is known without dealing it.
/// </remarks>
internal sealed class Dealer
{
    public const int Hands = 25;

    // So often a hand is dealt in part anew.
    private const int Rounds = 240;

    // What has differed waits, and so does its thing. More than a quarter of a deck is dear.
    private const int Use = 800, UseOfThing = 100, MostUses = Hands / 4, OneMoreUse = 200_000;

    // What belongs to the place and tells something is what players love: another guest or face, or something else in a hand.
    private const int Plain = 5000, Stray = 5000, Guest = 80;

    // Without so much of it, all decks of a picture would begin with the same few changes: the best.
    private const uint Chance = 8000;

    // Whoever comes back looks first where something differed the last time.
    private const int OtherTurn = 3000, JustMet = 30_000;

    private readonly string _picture;
    private readonly Cards _cards;

    // Whose turn the spot of a change is, and whose turn the change.
    private readonly int[] _spots, _turns;

    // What each costs whenever it comes.
    private readonly int[] _dullness;

    // Of a hundred changes of the picture, how many are harder to find.
    private readonly int[] _ease;

    // Who has played the picture at its other hour has met what was drawn for that. It comes again only where there is little else.
    private readonly int[] _drawn;

    public Dealer(string picture, Scene scene, Cards cards, SpotTurns turns)
    {
        (_picture, _cards) = (picture, cards);
        var changes = cards.Changes;
        var things = changes.Select(change => scene.Puts[change.Thing]).ToArray();
        _drawn = [.. changes.Zip(things, static (change, thing) => thing.Drawn.Contains(change.Kind, StringComparison.Ordinal) ? 1 : 0)];
        _ease = [.. changes.Select(change => 100 * changes.Count(other => other.Ease < change.Ease) / changes.Count)];
        _dullness = [.. changes.Select((change, c) => (things[c].IsGuest ? Guest : 0) + (change.IsPlain ? Plain : 0) + (cards.IsStray[c] ? Stray : 0))];
        _spots = [.. things.Select(thing => turns.Of(thing.At))];
        _turns = [.. _spots];
        // The levels between get each second change of a spot: when it is met again, something else differs there.
        foreach (var alike in Enumerable.Range(0, _turns.Length)
            .GroupBy(c => (turns.SpotAt(things[c].At), IsDull: changes[c].IsPlain || cards.IsStray[c] || cards.IsGaping[c])))
            foreach (int c in alike.Where(static (_, place) => place % 2 == 1)) _turns[c]++;
    }

    /// <summary>The changes of each level of a deck, one after the other.</summary>
    /// <param name="difficulty">See <see cref="LevelSource.Difficulty"/>.</param>
    public IEnumerable<IReadOnlyList<int>> HandsOf(uint number, float difficulty)
    {
        int[] uses = [.. _drawn];
        for (uint i = 0; i < Hands; i++)
        {
            var hand = Deal(uses, Deck(number) ^ Stir.Number(i), SpotTurns.Of((int)(number * Hands + i)), difficulty);
            yield return hand;
            foreach (int c in hand) uses[c]++;
        }
    }

    /// <summary>The chance of a deck, the same at all difficulties.</summary>
    public uint Deck(uint number) => Stir.Text($"{_picture} {number}");

    /// <summary>Whether the levels before and after may have a change that comes in this turn.</summary>
    public bool IsMet(int change, int turn) => !SpotTurns.ArePartners(_turns[change], turn);

    private IReadOnlyList<int> Deal(int[] uses, uint lot, int turn, float difficulty)
    {
        int[] costs = Costs(uses, lot, turn, difficulty);
        bool[] isMet = [.. costs.Select((_, c) => IsMet(c, turn))];
        Hand best = new(_cards, costs, isMet, difficulty), next = new(_cards, costs, isMet, difficulty);
        // Whoever takes the cheapest first has little choice at the end, and always the same. So some go again, from a fifth to a half of them,
        // and others come that fit to the rest. What is better stays.
        for (uint round = 0; round < Rounds; round++)
        {
            next.Fill(best, c => Stir.Number(lot ^ Stir.Number(round << 16 ^ (uint)c)) % (2 + round % 4) == 0);
            if (next.Cost <= best.Cost) (best, next) = (next, best);
        }
        if (best.IsLevel) return best.Chosen;
        int things = _cards.Changes.DistinctBy(static change => change.Thing).Count();
        throw new InvalidDataException($"{_picture} offers too few changes for a made level ({costs.Length}, of {things} things): "
            + "add guests to its scene, above all where there are none yet");
    }

    private int[] Costs(int[] uses, uint lot, int turn, float difficulty)
    {
        var changes = _cards.Changes;
        var usesOfThing = new Dictionary<int, int>();
        for (int c = 0; c < uses.Length; c++) usesOfThing[changes[c].Thing] = usesOfThing.GetValueOrDefault(changes[c].Thing) + uses[c];
        // A hard level is one by what it has: in an easy one anything may differ that is no riddle.
        int asked = (int)MathF.Round(difficulty * 100), wanted = 100 - asked, unfit = 30 + 5 * asked / 2;
        if (difficulty >= Hand.Steep) (wanted, unfit) = (0, 3 * unfit);
        int[] costs = new int[uses.Length];
        for (int c = 0; c < costs.Length; c++)
        {
            int ofThing = usesOfThing[changes[c].Thing];
            costs[c] = Use * uses[c] * uses[c] + UseOfThing * ofThing * ofThing + OneMoreUse * Math.Max(0, uses[c] + 1 - MostUses)
                + unfit * Math.Abs(_ease[c] - wanted) + _dullness[c] + (int)(Stir.Number(lot ^ Stir.Number((uint)c)) % Chance)
                + (_spots[c] == turn ? 0 : SpotTurns.ArePartners(_spots[c], turn) ? OtherTurn : JustMet);
        }
        return costs;
    }
}
