using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The tab with the slot machine. A chip spins the reels, and the points fly to the player's score.</summary>
public sealed class SlotsTabSlotMachine(bool isCompact) : SlotsTabBase
{
    /// <summary>A reel turns by fewer symbols than this.</summary>
    internal const int MaxSpinsCount = 103;

    private const int MinSpinsCount = 5;
    private const float SpinDuration = 1.2f, SpinStep = 0.2f, RewardPanelDelay = 1.6f, ParticlesStartDelay = 1.9f;

    private readonly int[] _steps = new int[SlotsSlotMachineController.ReelsCount];
    // Set in OnInitialize, before the tab is used.
    private MachineLayout _layout = null!;
    private WonGems _won = null!;
    private SlotsPopoverController _popover = null!;
    private Sequence? _spinSteps;

    /// <summary>Whether the reels are spinning. Everything else on the screen is blocked in that time.</summary>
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
        var rays = SlotsColors.PutRays(Node);
        _layout = Node.Add(new MachineLayout(isCompact, rays, SlotsMachine.Put(Node)));
        _layout.CardsChanged += () =>
        {
            UpdateLeaderData();
            UpdateTabInfoWithSpinCheck();
        };
        _popover = SlotsPopoverController.Put(Node, _layout.Chips.Node);
        _won = WonGems.Put(new Node("Air", Node).Stretch());
        for (int i = 0; i < Machine.Columns.Count; i++) Machine.Columns[i].Initialize(Slots.SlotMachineController, i, Machine.Columns.Count);
        // These subscriptions are permanent: the buttons can't be reached while another tab is selected.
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
            // Spins no longer count for this tournament, so request its result.
            Slots.UiController.OnFailedOpenTab(Settings.Placement, UpdateTabInfo);
            return;
        }
        Slots.UiController.ReportAction(AnalyticsWindowType.sl_slots, current, AnalyticsAction.spin, isLocalScore: false);
        if (!Slots.SlotMachineController.Spin())
        {
            // Without its tables, the machine takes no chips.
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
        PlaySpinAnimation(reward);
        Machine.Lever.PlayLever();
        Slots.SlotMachineController.SpinEventInvocation(reward);
        if (current != null) SpinSuccess(current.Name, current.LocalTotalScore, _steps, reward);
    }

    /// <summary>Plays the sounds and animations of a spin, in real time.</summary>
    private void PlaySpinAnimation(int reward)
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
                // If the next spin has already started, its result must not be visible yet.
                if (IsSpinning) ShowGems(total);
                else UpdateTabInfo();
            }));
            steps.Call(ParticlesStartDelay, () => _won.PlayParticleSystemAnimation(reward, Machine.Node));
            steps.Call(ParticlesStartDelay, CelebrateSymbols);
        }
        else steps.Call(RewardPanelDelay, UpdateTabInfo);
        steps.Call(reward > 0 ? ParticlesStartDelay : RewardPanelDelay, () => IsSpinning = false);
    }

    /// <summary>Animates the symbols that have won: those that appear more than once.</summary>
    private void CelebrateSymbols()
    {
        var symbols = _steps.Select(Slots.SlotMachineController.GetSymbol).ToArray();
        for (int i = 0; i < symbols.Length; i++)
            if (symbols.Count(symbol => symbol == symbols[i]) > 1) Machine.Columns[i].Celebrate();
    }

    /// <summary>Stops the animations of a spin. Its result has already been saved and sent.</summary>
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

    /// <summary>Shows the leader. If that is the player, use the current score, because the leaderboard may not contain the latest spins.</summary>
    private void UpdateLeaderData()
    {
        var first = Current?.Leaderboard?.data is [var row, ..] ? row : null;
        _layout.ShowLeader(first is { IsPlayer: true } ? first with { Score = _layout.Gems.Value } : first);
    }
}
