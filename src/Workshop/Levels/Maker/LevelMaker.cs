namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Chooses twelve of a picture's possible changes, as a seed and a wish for difficulty want them.</summary>
/// <remarks>
/// Levels are dealt like hands of cards: those of 25 seeds in a row come from one deck, so that a player who gets one after
/// the other meets the same change once or twice. And a third of the spots has its turn with each seed, the same at all
/// hours: three in a row have their differences elsewhere. All is reckoned in whole numbers: every machine makes the same level.
/// </remarks>
public sealed class LevelMaker
{
    private const int Count = 12, WantedKinds = 5, Fields = 6, Hands = 25, Attempts = 240;

    // A tap finds a difference that is so near, and every difference is at least so large for it.
    private const int Reach = 38, SmallestBox = 100;

    // How many of twelve there may be; more are dear. What tells something comes before another colour or size, which nobody remembers.
    // In a hard level little is gone, and much is there in another way: that has to be compared.
    private static readonly Dictionary<string, int> Usual = new()
    {
        ["missing"] = 3, ["colour"] = 2, ["mirrored"] = 1, ["shape"] = 4, ["bigger"] = 1, ["moved"] = 2, ["detail"] = 4,
    };
    private static readonly Dictionary<string, int> UsualWhenHard = new()
    {
        ["missing"] = 2, ["colour"] = 2, ["mirrored"] = 1, ["shape"] = 4, ["bigger"] = 1, ["moved"] = 2, ["detail"] = 4,
    };
    private const int OneMoreOfKind = 500;

    // What belongs to the place is what players love. What does not comes where there is little else, and more than two are dearer still.
    public const int MostStrays = 2;
    private const int Plain = 1500, Stray = 2000, OneMoreStray = 20000, MostAlike = 2;

    // Two changes of the same thing that are nearer than this, a quarter of the picture, look like one: as if it had moved, or changed places.
    private const int Apart = 400;

    // Without so much of it, all decks of a picture would begin with the same few changes: the best.
    private const uint Chance = 1200;

    // Whoever comes back looks first where something differed the last time, so there is one such spot at most, unless there is little else.
    private const int OtherTurn = 3000, JustMet = 15000, MostMet = 1, OneMoreMet = 200000;

    // What leaves such a gap is missed at the first glance. An easy level may have one, another only where there is little else.
    private const int Gaping = 34;
    private const float Easy = 0.42f, Hard = 0.6f;

    // So many things are others than in the drawn level, in both pictures.
    private const int Common = 9, MostCommonGuests = 3;

    private readonly LevelSource _picture;
    private readonly Scene _scene;
    private readonly IReadOnlyList<Change> _changes;
    private readonly int[] _turns;
    private readonly IReadOnlyList<SKPointI> _faces;

    // Of each change: what players see come, go or change, by its kin, whether some of it lies about in every place, and which colours it swaps.
    private readonly string[][] _kin;
    private readonly bool[] _isStray;
    private readonly HashSet<Swap>[] _swaps;

    // Of a hundred changes of the picture, how many are harder to find.
    private readonly int[] _ease;

    /// <param name="picture">Its own seed and difficulty do not matter.</param>
    public LevelMaker(LevelSource picture)
    {
        _picture = picture;
        _scene = Scene.ReadAll(picture);
        _changes = ChangeList.Of(picture, _scene);
        var turns = new SpotTurns([.. LevelSource.OfScene(picture.File).Select(SpotsAt)]);
        _turns = [.. _changes.Select(change => turns.Of(SpotOf(_scene, change)))];
        _faces = Heart.FacesOf(_scene);
        _kin = [.. _changes.Select(change => Things(change).Select(Kin.Of).Distinct().ToArray())];
        _isStray = [.. _changes.Select(change => Things(change).Any(put => Kin.IsStray(put, picture.Place)))];
        using var painter = new Painter(_scene);
        _swaps = [.. _changes.Select(change => change.Kind == "colour" ? Swap.Of(painter, change.Before[^1], change.After[^1]) : [])];
        _ease = [.. _changes.Select(change => 100 * _changes.Count(other => other.Ease < change.Ease) / _changes.Count)];
    }

    private List<(SKPoint At, int Field)> SpotsAt(LevelSource hour)
    {
        bool isOther = hour.Hour != _picture.Hour;
        var scene = isOther ? Scene.ReadAll(hour) : _scene;
        return [.. (isOther ? ChangeList.Of(hour, scene) : _changes).Select(change => (SpotOf(scene, change), Field(change)))];
    }

    private static IEnumerable<Put> Things(Change change) => change.Before.Concat(change.After).Where(put => put.Drawing != "shadow");

    private static SKPoint SpotOf(Scene scene, Change change) => new(scene.Puts[change.Thing].Matrix.TransX, scene.Puts[change.Thing].Matrix.TransY);

    /// <summary>The scene with the differences that a seed chooses.</summary>
    /// <param name="difficulty">See <see cref="LevelSource.Difficulty"/>.</param>
    public Scene Make(int seed, float difficulty) => Build(HandsOf((uint)seed / Hands, difficulty).ElementAt((int)((uint)seed % Hands)), seed);

    /// <summary>All levels of a deck, with their seeds: much sooner than one by one.</summary>
    public IEnumerable<(int Seed, Scene Scene)> MakeAll(int deck, float difficulty) =>
        HandsOf((uint)deck, difficulty).Select((hand, i) => (deck * Hands + i, Build(hand, deck * Hands + i)));

    private IEnumerable<List<int>> HandsOf(uint number, float difficulty)
    {
        uint deck = DeckOf(number);
        // Who has played the picture at its other hour has met what was drawn for that. It comes again only where there is little else.
        int[] uses = [.. _changes.Select(c => _scene.Puts[c.Thing].Drawn.Contains(c.Kind, StringComparison.Ordinal) ? 1 : 0)];
        for (uint i = 0; i < Hands; i++)
        {
            var hand = Deal(uses, deck, i, SpotTurns.Of((int)(number * Hands + i)), difficulty);
            yield return hand;
            foreach (int c in hand) uses[c]++;
        }
    }

    private uint DeckOf(uint number) => Stir.Text($"{_picture.Picture} {number}");

    private List<int> Deal(int[] uses, uint deck, uint hand, int turn, float difficulty)
    {
        var changes = _changes;
        var usesOfThing = new Dictionary<int, int>();
        for (int c = 0; c < uses.Length; c++) usesOfThing[changes[c].Thing] = usesOfThing.GetValueOrDefault(changes[c].Thing) + uses[c];
        var ofKind = changes.CountBy(c => c.Kind).ToDictionary();
        // A hard level is one by what it has: in an easy one anything may differ that is no riddle.
        int asked = (int)MathF.Round(difficulty * 100), wanted = 100 - asked, unfit = 20 + 3 * asked / 2;
        for (uint attempt = 0; attempt < Attempts; attempt++)
        {
            var costs = new int[changes.Count];
            for (int c = 0; c < costs.Length; c++)
            {
                int chance = (int)(Stir.Number(deck ^ Stir.Number(hand * 1000 + attempt) ^ Stir.Number((uint)c)) % (Chance + 50 * attempt));
                // Where most changes are of the same few kinds, the others must come first.
                int rarity = (int)(attempt * attempt / 20) * (changes.Count / ofKind[changes[c].Kind]);
                costs[c] = 800 * uses[c] * uses[c] + 100 * usesOfThing[changes[c].Thing] * usesOfThing[changes[c].Thing] + unfit * Math.Abs(_ease[c] - wanted)
                    + chance + Dullness(c) - rarity + (_turns[c] == turn ? 0 : SpotTurns.ArePartners(_turns[c], turn) ? OtherTurn : JustMet);
            }
            int newKind = 300 + 150 * (int)attempt;
            int gaps = (difficulty < Easy ? 1 : 0) + (int)attempt / 20;
            if (Pick(costs, turn, difficulty < Hard ? Usual : UsualWhenHard, newKind, gaps, (int)attempt * 4 / Attempts) is { } chosen) return chosen;
        }
        throw new InvalidDataException($"{_picture.Picture} offers too few changes for a made level ({changes.Count}, of {usesOfThing.Count} things): add guests to its scene, above all where there are none yet");
    }

    // The scene's own jokes are what players love: another face, or something else in a hand.
    private int Dullness(int change) => (_scene.Puts[_changes[change].Thing].IsGuest ? 80 : 0) + (IsPlain(_changes[change].Kind) ? Plain : 0)
        + (_isStray[change] ? Stray : 0);

    /// <summary>Whether a kind of difference tells nothing: the same thing in another colour or size.</summary>
    public static bool IsPlain(string kind) => kind is "colour" or "bigger";

    /// <summary>One in each field of the picture, beginning where there is the least choice, then the cheapest of all.</summary>
    /// <param name="more">Where there is little else: how many more of a family and of a drawing there may be than usual, nearer to each other.</param>
    private List<int>? Pick(int[] costs, int turn, Dictionary<string, int> usual, int newKind, int gapsLeft, int more)
    {
        var changes = _changes;
        var fields = Enumerable.Range(0, Fields)
            .OrderBy(f => changes.Where((c, i) => Field(c) == f && !_isStray[i]).DistinctBy(c => c.Thing).Count()).ToArray();
        var chosen = new List<int>();
        var ofKind = new Dictionary<string, int>();
        var ofSwap = new Dictionary<Swap, int>();
        int strays = 0, met = 0;
        int[] inField = new int[Fields], alike = new int[changes.Count];
        while (chosen.Count < Count)
        {
            int best = -1, lowest = int.MaxValue;
            for (int c = 0; c < costs.Length; c++)
            {
                var change = changes[c];
                int field = Field(change), same = ofKind.GetValueOrDefault(change.Kind), tooMany = Math.Max(0, same + 1 - usual[change.Kind]);
                if (chosen.Count < Fields && field != fields[chosen.Count]) continue;
                if (same > 0 && change.Kind is "bigger" or "mirrored" || IsGaping(change) && gapsLeft == 0
                    || alike[c] >= MostAlike + more || _swaps[c].Any(swap => ofSwap.GetValueOrDefault(swap) == Swap.MostAlike)) continue;
                int cost = costs[c] + OneMoreOfKind * tooMany * tooMany + 200 * Math.Max(0, inField[field] - 1)
                    - (same == 0 && ofKind.Count < WantedKinds ? newKind : 0) + 250 * alike[c]
                    + (_isStray[c] ? OneMoreStray * Math.Max(0, strays + 1 - MostStrays) : 0)
                    + (SpotTurns.ArePartners(_turns[c], turn) ? 0 : OneMoreMet * Math.Max(0, met + 1 - MostMet));
                if (cost < lowest
                    && chosen.All(o => changes[o].Thing != change.Thing && !AreNear(changes[o], change) && !SeemOne(o, c, Apart / (1 + more))))
                    (best, lowest) = (c, cost);
            }
            if (best < 0) return null;
            chosen.Add(best);
            inField[Field(changes[best])]++;
            if (_isStray[best]) strays++;
            if (!SpotTurns.ArePartners(_turns[best], turn)) met++;
            if (IsGaping(changes[best])) gapsLeft--;
            for (int c = 0; c < alike.Length; c++)
                if (ShowSame(best, c)) alike[c]++;
            foreach (var swap in _swaps[best]) ofSwap[swap] = ofSwap.GetValueOrDefault(swap) + 1;
            ofKind[changes[best].Kind] = ofKind.GetValueOrDefault(changes[best].Kind) + 1;
        }
        return ofKind.Count >= LevelRules.FewestKinds ? chosen : null;
    }

    private static bool IsGaping(Change change) => change.Kind == "missing" && change.Loudness >= Gaping;

    // What is gone here, when its like is new anywhere, seems to have gone there; and so does whatever is new beside it. Of several that fly
    // about, two that have moved are a muddle: nobody can say which it was.
    private bool SeemOne(int one, int other, int apart)
    {
        Change a = _changes[one], b = _changes[other];
        bool areNear = Square(a.Box.MidX - b.Box.MidX) + Square(a.Box.MidY - b.Box.MidY) < Square(apart), takePlaces = TakesPlace(a) && TakesPlace(b);
        return (areNear || takePlaces) && ShowSame(one, other) || areNear && takePlaces && a.Kind == b.Kind;
    }

    private static bool TakesPlace(Change change) => change.Kind == "moved" || change.After.Count == 0 || change.After[^1].File != change.Before[^1].File;

    private bool ShowSame(int one, int other) => _kin[one].Any(_kin[other].Contains);

    private static int Field(Change c) => LevelRules.FieldOf(c.Box);

    private static bool AreNear(Change a, Change b) => Gap(TapBox(a.Box), b.Box) < Reach * Reach || Gap(a.Box, TapBox(b.Box)) < Reach * Reach;

    private static int Gap(SKRectI a, SKRectI b)
    {
        int x = Math.Max(0, Math.Max(a.Left - b.Right, b.Left - a.Right)), y = Math.Max(0, Math.Max(a.Top - b.Bottom, b.Top - a.Bottom));
        return x * x + y * y;
    }

    private static SKRectI TapBox(SKRectI box)
    {
        box.Inflate(Math.Max(0, (SmallestBox - box.Width + 1) / 2), Math.Max(0, (SmallestBox - box.Height + 1) / 2));
        return box;
    }

    // The clearest first, then always the one that is farthest from all before it: a level that shows fewer is widely spread too.
    // Last come those of which the level before may have had some.
    private static List<Change> Number(List<Change> chosen, HashSet<Change> met)
    {
        var numbered = new List<Change> { chosen.MaxBy(c => met.Contains(c) ? -1 : c.Ease) ?? throw new InvalidOperationException("no changes were chosen") };
        while (numbered.Count < chosen.Count)
            numbered.Add(chosen.Except(numbered).OrderBy(met.Contains)
                .ThenByDescending(c => numbered.Min(n => Square(n.Box.MidX - c.Box.MidX) + Square(n.Box.MidY - c.Box.MidY))).First());
        return numbered;
    }

    private static int Square(int v) => v * v;

    private Scene Build(List<int> hand, int seed)
    {
        int turn = SpotTurns.Of(seed);
        var chosen = Number([.. hand.Select(c => _changes[c])], [.. hand.Where(c => !SpotTurns.ArePartners(_turns[c], turn)).Select(c => _changes[c])]);
        uint lot = DeckOf((uint)seed / Hands) ^ Stir.Number((uint)seed);
        var common = Dress(hand, lot).ConvertAll(c => _changes[c]);
        var puts = new List<Put>();
        for (int i = 0; i < _scene.Puts.Count; i++)
        {
            var put = _scene.Puts[i];
            int d = chosen.FindIndex(c => c.Before.Contains(put));
            if (d >= 0) puts.Add(put with { Difference = d, New = chosen[d].After.Count == 0 });
            else if (common.Exists(c => c.Before.Contains(put)) == put.IsGuest) puts.Add(put);
            d = chosen.FindIndex(c => c.Thing == i);
            if (d >= 0) puts.AddRange(chosen[d].After.Select(p => p with { Difference = d, New = true }));
            else if (common.Find(c => c.Thing == i) is { } other) puts.AddRange(other.After);
        }
        return _scene with
        {
            Puts = puts,
            Preview = Heart.Of(_scene.Preview, _faces, [.. chosen.Select((c, i) => (c, Side(i, lot) == 'A'))]),
            Differences = [.. chosen.Select((c, i) => new Difference($"{_scene.Puts[c.Thing].Drawing}_{i + 1}", Side(i, lot), c.Kind) { Ease = c.Ease })],
        };
    }

    // What both pictures show otherwise than the drawn level: other guests, other coats. So a place that returns is not the same again.
    private List<int> Dress(List<int> hand, uint lot)
    {
        var common = new List<int>();
        int guests = 0;
        foreach (int c in Enumerable.Range(0, _changes.Count).Where(c => !_isStray[c]).OrderBy(c => Stir.Number(lot ^ Stir.Number((uint)c))))
        {
            var change = _changes[c];
            bool isGuest = _scene.Puts[change.Thing].IsGuest;
            // Guests come as they are, each the only one of its kind, and nobody who belongs to the picture goes.
            if (isGuest != (change.After.Count == 0) || isGuest && guests == MostCommonGuests) continue;
            if (hand.Concat(common).Any(other => _changes[other].Thing == change.Thing || Gap(_changes[other].Box, change.Box) < Reach * Reach
                || isGuest && ShowSame(other, c))) continue;
            common.Add(c);
            if (isGuest) guests++;
            if (common.Count == Common) break;
        }
        return common;
    }

    // One of every two belongs to each picture, so a level that shows fewer is balanced too.
    private static char Side(int number, uint lot) => (number + Stir.Number(lot ^ (uint)number / 2)) % 2 == 0 ? 'A' : 'B';
}
