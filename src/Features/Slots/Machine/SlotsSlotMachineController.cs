namespace Twinsight.Slots;

/// <summary>The slot machine: takes a chip for each spin, and calculates the points for the result.</summary>
[ELog(Constants.LogTag)]
public sealed class SlotsSlotMachineController(SlotsSettingsScriptable settings, SlotsBalanceController balance)
{
    /// <summary>The number of reels. The machine can't be used if its table has fewer strips.</summary>
    public const int ReelsCount = 3;

    private byte[][] _strips = [];
    private SlotsPaysCombination[] _pays = [];

    /// <summary>Raised for each paid spin with its points, which may be 0.</summary>
    public event Action<int>? OnSpin;

    /// <summary>Whether both tables are loaded, so that the machine can be used.</summary>
    public bool IsReady => _strips.Length >= ReelsCount && _pays.Length > 0;

    /// <summary>The positions that the reels show. Saved here while the screen is closed.</summary>
    public int[,]? ColumnValues { get; set; }

    /// <summary>The positions at which the reels stop, for testing a certain result; null for random positions.</summary>
    public IReadOnlyList<int>? DebugWheelValue { get; set; }

    /// <summary>Takes a chip for a spin. Returns false and changes nothing if the player has no chip or the tables are missing.</summary>
    public bool Spin() => IsReady && balance.Spin();

    /// <summary>Returns the points for a spin, and logs how they were calculated.</summary>
    /// <param name="steps">The position at which each reel stops. Positions beyond the end of a strip continue at its start.</param>
    public int GetSpinResult(IReadOnlyList<int> steps)
    {
        var items = GetCombinationsPays([.. steps.Select(GetSymbol)]);
        EDebug.LogD(Constants.LogTag, $"steps: {string.Join(", ", steps)}. "
            + $"{string.Join("; ", items.Select(static item => $"item:{item.Item}, match:{item.Match}, pays:{item.Pays}"))}.");
        return items.Sum(static item => item.Pays);
    }

    /// <summary>Raises <see cref="OnSpin"/>. Must be called once for each spin.</summary>
    public void SpinEventInvocation(int score) => OnSpin?.Invoke(score);

    /// <summary>Returns the symbol at a position of a reel's strip. Positions beyond the end continue at the start.</summary>
    public SlotMachineItems GetSymbol(int place, int reel)
    {
        var strip = _strips[reel];
        return (SlotMachineItems)strip[(place % strip.Length + strip.Length) % strip.Length];
    }

    /// <summary>Returns the payouts of a symbol; null when it pays nothing.</summary>
    public SlotsPaysCombinationValue[]? GetPaysForItem(SlotMachineItems symbol) => Array.Find(_pays, row => row.Item == symbol)?.Values;

    /// <summary>Returns the different symbols of a spin, in the order in which they appear.</summary>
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
        if (!IsReady) Log.Error("The slot machine's tables are damaged; it can't be played until they are repaired.");
    }
}

/// <summary>A symbol in the result of a spin.</summary>
/// <param name="Match">The number of reels that show the symbol.</param>
/// <param name="Pays">The points for this number.</param>
internal sealed record CombinationItem(SlotMachineItems Item, int Match, int Pays);
