using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The tab with the machine: a chip turns the reels, and what they bring flies to the player's gems.</summary>
public sealed class SlotsTabSlotMachine(bool isCompact) : SlotsTabBase
{
    /// <summary>A reel turns by fewer symbols than this.</summary>
    internal const int MaxSpinsCount = 103;

    private const int MinSpinsCount = 5;
    private const float SpinDuration = 1.2f, SpinStep = 0.2f, RewardPanelDelay = 1.6f, ParticlesStartDelay = 1.9f;

    private readonly int[] _steps = new int[SlotsSlotMachineController.ReelsCount];
    // Set by OnInitialize, before anything else can happen to the tab.
    private MachineLayout _layout = null!;
    private WonGems _won = null!;
    private SlotsPopoverController _popover = null!;
    private Sequence? _spinSteps;

    /// <summary>Whether the reels turn. Until they stand still, nothing on the screen can be pressed.</summary>
    public bool IsSpinning
    {
        get;
        private set
        {
            field = value;
            _layout.Spin.Interactable = !value;
            InvokeBlockChanged(value);
        }
    }

    private SlotEvent? Current => Slots.EventController.CurrentEvent;

    private SlotsMachine Machine => _layout.Machine;

    public override void BeforeFocus()
    {
        base.BeforeFocus();
        UpdateTabInfo();
    }

    public override void AfterUnfocus()
    {
        CancelSpin();
        _popover.Stop();
        _won.Complete();
        base.AfterUnfocus();
    }

    protected override void OnInitialize()
    {
        var rays = SlotsLook.PutRays(Node);
        _layout = Node.Add(new MachineLayout(isCompact, rays, SlotsMachine.Put(Node)));
        _layout.CardsChanged += () =>
        {
            UpdateLeaderData();
            UpdateTabInfoWithSpinCheck();
        };
        _popover = SlotsPopoverController.Put(Node, _layout.Chips.Node);
        _won = WonGems.Put(new Node("Air", Node).Stretch());
        for (int i = 0; i < Machine.Columns.Count; i++) Machine.Columns[i].Initialize(Slots.SlotMachineController, i, Machine.Columns.Count);
        // Not as the window's own listeners, which come and go with its input: a tab that was slid away can't be reached anyway.
        _layout.Spin.Button.Clicked += OnSpin;
        Machine.Lever.Button.Clicked += OnSpin;
        _layout.Pays.Button.Clicked += OnPaytable;
    }

    protected override void OnSubscribe()
    {
        Slots.EventController.SlotsEventUpdated += UpdateTabInfoWithSpinCheck;
        Slots.BalanceController.ChipsCountChanged += UpdateSpinsCount;
        UpdateTabInfoWithSpinCheck();
    }

    protected override void OnUnsubscribe()
    {
        Slots.EventController.SlotsEventUpdated -= UpdateTabInfoWithSpinCheck;
        Slots.BalanceController.ChipsCountChanged -= UpdateSpinsCount;
        _popover.Stop();
        CancelSpin();
        _won.ClearBurst();
    }

    protected override void OnDestroy()
    {
        if (IsSubscribed) OnUnsubscribe();
    }

    private void OnSpin()
    {
        _popover.Stop();
        if (IsSpinning || !IsSubscribed) return;
        var current = Current;
        if (current is { State: SlotEventState.Finished })
        {
            // No pull counts for it any more: the server is to say how it ended.
            Slots.UiController.OnFailedOpenTab(Settings.Placement, UpdateTabInfo);
            return;
        }
        Slots.UiController.ReportAction(AnalyticsWindowType.sl_slots, current, AnalyticsAction.spin, isLocalScore: false);
        if (!Slots.SlotMachineController.Spin())
        {
            // A machine without tables takes no chips.
            if (Slots.BalanceController.CanSpin) return;
            _popover.Play();
            if (current != null) SpinFail(current.Name, current.LocalTotalScore);
            return;
        }
        IsSpinning = true;
        _layout.ThrowChip();
        SlotsSoundController.StartSpin();
        for (int i = 0; i < _steps.Length; i++)
        {
            _steps[i] = Slots.SlotMachineController.DebugWheelValue?[i] ?? App.Current.Random.Next(MinSpinsCount, MaxSpinsCount);
            Machine.Columns[i].Spin(SpinDuration + SpinStep * i, _steps[i]);
        }
        int reward = Slots.SlotMachineController.GetSpinResult(_steps);
        PlaySteps(reward);
        Machine.Lever.PlayLever();
        Slots.SlotMachineController.SpinEventInvocation(reward);
        if (current != null) SpinSuccess(current.Name, current.LocalTotalScore, _steps, reward);
    }

    /// <summary>What follows a pull, whatever happens to the game's own time meanwhile.</summary>
    private void PlaySteps(int reward)
    {
        var steps = _spinSteps = new Sequence(this);
        steps.InRealTime();
        steps.Call(SlotsMachineColumn.SpinDelay, () => Machine.Jolt(5));
        for (int i = 0; i < _steps.Length; i++)
            steps.Call(SlotsMachineColumn.SpinDelay + SpinDuration + SpinStep * i, () =>
            {
                SlotsSoundController.StopReel();
                Machine.Jolt(2.5f);
            });
        steps.Call(RewardPanelDelay, SlotsSoundController.StopSpin);
        if (reward > 0)
        {
            int total = (Current?.LocalTotalScore ?? 0) + reward;
            steps.Call(RewardPanelDelay, () => _won.PlayRewardPanelAnimation(reward, Machine.Node, _layout.Gems.Node, () =>
            {
                // What the next pull brings, if there is one already, is not to be known yet.
                if (IsSpinning) ShowGems(total);
                else UpdateTabInfo();
            }));
            steps.Call(ParticlesStartDelay, () => _won.PlayParticleSystemAnimation(reward, Machine.Node));
            steps.Call(ParticlesStartDelay, CelebrateSymbols);
        }
        else steps.Call(RewardPanelDelay, UpdateTabInfo);
        steps.Call(reward > 0 ? ParticlesStartDelay : RewardPanelDelay, () => IsSpinning = false);
    }

    /// <summary>Shows which symbols have won: those that are there more than once.</summary>
    private void CelebrateSymbols()
    {
        var symbols = _steps.Select(Slots.SlotMachineController.GetSymbol).ToArray();
        for (int i = 0; i < symbols.Length; i++)
            if (symbols.Count(symbol => symbol == symbols[i]) > 1) Machine.Columns[i].Celebrate();
    }

    /// <summary>Leaves a pull alone, whose result is known and sent already.</summary>
    private void CancelSpin()
    {
        _spinSteps?.Stop();
        Machine.Lever.StopLever();
        SlotsSoundController.KillMachineSpinSounds();
        if (IsSpinning) IsSpinning = false;
    }

    private void OnPaytable()
    {
        _popover.Stop();
        if (IsSpinning || !IsSubscribed) return;
        Slots.UiController.WindowsManager.Open<SlotsPaysVc, SlotsPopUpData?>(new SlotsPopUpData(Settings.Placement, Current), isPopup: true);
    }

    private void UpdateTabInfoWithSpinCheck()
    {
        if (!IsSpinning) UpdateTabInfo();
    }

    private void UpdateSpinsCount(int count) => _layout.Chips.Value = count;

    private void UpdateTabInfo()
    {
        _layout.Chips.Value = Slots.BalanceController.ChipsCount;
        ShowGems(Current?.LocalTotalScore ?? 0);
    }

    private void ShowGems(int gems)
    {
        _layout.Gems.Value = gems;
        UpdateLeaderData();
    }

    /// <summary>The leaderboard may not have the last pulls yet: a player who leads it has as many gems on both cards.</summary>
    private void UpdateLeaderData()
    {
        var first = Current?.Leaderboard?.data is [var row, ..] ? row : null;
        _layout.ShowLeader(first is { IsPlayer: true } ? first with { Score = _layout.Gems.Value } : first);
    }
}
