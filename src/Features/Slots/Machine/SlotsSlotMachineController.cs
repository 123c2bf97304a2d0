namespace Twinsight.Slots;

/// <summary>The slot machine: takes a chip for a pull, and says what the symbols are worth that it shows.</summary>
[ELog(Constants.LogTag)]
public sealed class SlotsSlotMachineController(SlotsSettingsScriptable settings, SlotsBalanceController balance)
{
    /// <summary>How many reels the machine shows. A table with fewer strips makes no machine.</summary>
    public const int ReelsCount = 3;

    private byte[][] _strips = [];
    private SlotsPaysCombination[] _pays = [];

    /// <summary>Raised with the points of every pull that was paid for, also when there were none.</summary>
    public event Action<int>? OnSpin;

    /// <summary>Whether both tables could be read, so that a pull has a result.</summary>
    public bool IsReady => _strips.Length >= ReelsCount && _pays.Length > 0;

    /// <summary>Which symbols the reels show; the screen keeps it here until it is opened again.</summary>
    public int[,]? ColumnValues { get; set; }

    /// <summary>At which places of their strips the reels stop, for makers who want to see a certain result; null leaves it to chance.</summary>
    public IReadOnlyList<int>? DebugWheelValue { get; set; }

    /// <summary>Takes one chip. False without one, and while the machine has no tables; nothing has changed then.</summary>
    public bool Spin() => IsReady && balance.Spin();

    /// <summary>The points for a pull. Makers can read in the console how it came to them.</summary>
    /// <param name="steps">For each reel, at which place of its strip it stops; counting goes round.</param>
    public int GetSpinResult(IReadOnlyList<int> steps)
    {
        var items = GetCombinationsPays([.. steps.Select(GetSymbol)]);
        EDebug.LogD(Constants.LogTag, $"steps: {string.Join(", ", steps)}. "
            + $"{string.Join("; ", items.Select(static item => $"item:{item.Item}, match:{item.Match}, pays:{item.Pays}"))}.");
        return items.Sum(static item => item.Pays);
    }

    /// <summary>Tells everybody what a pull has brought. To be called once for each.</summary>
    public void SpinEventInvocation(int score) => OnSpin?.Invoke(score);

    /// <summary>The symbol at a place of a reel's strip; counting goes round.</summary>
    public SlotMachineItems GetSymbol(int place, int reel)
    {
        var strip = _strips[reel];
        return (SlotMachineItems)strip[(place % strip.Length + strip.Length) % strip.Length];
    }

    /// <summary>What a symbol pays; null when it pays nothing.</summary>
    public SlotsPaysCombinationValue[]? GetPaysForItem(SlotMachineItems symbol) => Array.Find(_pays, row => row.Item == symbol)?.Values;

    /// <summary>The symbols of a pull, each once, in the order in which they appear.</summary>
    internal List<CombinationItem> GetCombinationsPays(IReadOnlyList<SlotMachineItems> symbols)
    {
        var items = new List<CombinationItem>();
        foreach (var symbol in symbols)
        {
            if (items.Exists(item => item.Item == symbol)) continue;
            int match = symbols.Count(other => other == symbol);
            var cell = Array.Find(GetPaysForItem(symbol) ?? [], cell => cell.MatchByte == match);
            items.Add(new CombinationItem(symbol, match, cell?.Value ?? 0));
        }
        return items;
    }

    internal void Initialize()
    {
        if (SlotsSerializer.TryDeserialize(settings.ReelsAsset, out SlotsSlotMachineSequences? reels)
            && !Array.Exists(reels.Sequences, strip => strip.Length == 0))
            _strips = reels.Sequences;
        if (SlotsSerializer.TryDeserialize(settings.PaysAsset, out SlotsPaysCombinations? pays)) _pays = pays.Items;
        if (!IsReady) Log.Error("The slot machine's tables can't be used; it takes no chips until they are mended.");
    }
}

/// <summary>One symbol of a pull.</summary>
/// <param name="Match">On how many reels it is.</param>
/// <param name="Pays">The points for that.</param>
internal sealed record CombinationItem(SlotMachineItems Item, int Match, int Pays);
