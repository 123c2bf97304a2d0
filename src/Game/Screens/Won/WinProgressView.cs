namespace Twinsight.Game;

/// <summary>The card that says how many levels are won on the way to the next coins, and how many coins those are.</summary>
public sealed class WinProgressView : Component
{
    private const float EmptySeconds = 0.4f;

    private readonly Text _levelsCounter, _coinsCount;
    private readonly StepBar _bar;
    private readonly Node _box;
    private Tween? _fade;

    private WinProgressView(Text levelsCounter, StepBar bar, Node box, Text coinsCount) =>
        (_levelsCounter, _bar, _box, _coinsCount) = (levelsCounter, bar, box, coinsCount);

    /// <summary>Raised when the card begins to appear.</summary>
    public event Action? ProgressShowing;

    /// <summary>Raised when the bar has reached its new length.</summary>
    public event Action? ProgressCompleted;

    public static WinProgressView Put(Node column)
    {
        var card = Cards.Card(column).Node;
        card.Name = "Coins";
        card.Add(new LayoutItem { MinHeight = LowBanner.Height });
        card.Add(new Row { Padding = new Padding(Measures.Of(20, phone: 18), 0), Spacing = Measures.Of(20, phone: 16), Align = new Vector2(0, 0.5f) });
        var counter = Labels.Line(card, TypeStyle.H3, Words.Plain("0/1"));
        counter.Node.Add(new LayoutItem { IsFirm = true });
        var bar = StepBar.Put(card);
        var prize = new Node("Prize", card).AsRow(8);
        prize.Add(new LayoutItem { IsFirm = true });
        // What lies in the chest is coins, so those are seen beside it.
        var box = Pictures.Icon(prize, "chest-color", 32).Node;
        Pictures.Icon(prize, "coin", 28);
        return card.Add(new WinProgressView(counter, bar, box, Labels.Line(prize, TypeStyle.H3, Words.Plain("+0"))));
    }

    /// <summary>The coins are collected: the way to the next ones begins.</summary>
    public void BeginAnew()
    {
        _levelsCounter.Say(Words.With("win_progress_levels_counter", 0, _bar.Steps));
        Tween.Value(_bar.Value, 0, EmptySeconds, value => _bar.Value = value, this);
    }

    /// <summary>Says what there is to be won. The card stays hidden until a win is counted.</summary>
    /// <param name="isBoxMode">Whether the coins come in a chest.</param>
    public void Prepare(int coinsReward, bool isBoxMode)
    {
        _coinsCount.Say(Words.Plain("+" + Numbers.Text(coinsReward)));
        _box.Active = isBoxMode;
        Node.Need<Group>().Alpha = 0;
    }

    /// <summary>Lets the card appear, once, and then the bar grow.</summary>
    /// <param name="from">The steps that are filled at first.</param>
    /// <param name="duration">In which the others are filled.</param>
    public void SetProgress(int count, int levels, int from, float duration, Action onComplete)
    {
        _levelsCounter.Say(Words.With("win_progress_levels_counter", count, levels));
        (_bar.Steps, _bar.Value) = (levels, from);
        if (_fade != null) return;
        var (fade, delay) = WidgetsAnimationSequenceResolver.GetAnimationConfig(WidgetsAnimationSequenceResolver.WidgetType.Progress);
        var group = Node.Need<Group>();
        group.Alpha = 0;
        _fade = group.AlphaTo(1, fade).After(delay).OnStart(() => ProgressShowing?.Invoke()).OnEnd(Fill);

        void Fill() => Tween.Value(from, count, duration, value => _bar.Value = value, this).Ease(Easing.Linear).OnEnd(() =>
        {
            ProgressCompleted?.Invoke();
            onComplete();
        });
    }
}

/// <summary>A bar in as many parts as there are steps.</summary>
public sealed class StepBar : ThemedDrawing
{
    private const float Thickness = 16, Gap = 6, LeastStep = 14;

    private float _value;
    private int _steps = 1;

    private StepBar() => CatchesInput = false;

    public int Steps
    {
        get => _steps;
        set => Set(ref _steps, Math.Max(1, value));
    }

    /// <summary>How many steps are filled, and what part of the next one.</summary>
    public float Value
    {
        get => _value;
        set => Set(ref _value, value);
    }

    public static StepBar Put(Node row)
    {
        var node = new Node("Steps", row) { Size = new Vector2(100, Thickness) };
        node.Add(new LayoutItem { MinHeight = Thickness, PreferredHeight = Thickness, FlexibleWidth = 1 });
        return node.Add(new StepBar());
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        // Where there are too many to be told apart, they are one bar.
        int parts = (size.X + Gap) / _steps - Gap < LeastStep ? 1 : _steps;
        float width = (size.X + Gap) / parts - Gap, radius = size.Y / 2, filled = _value * parts / _steps;
        using var paint = new SKPaint { IsAntialias = true };
        using var honey = SKShader.CreateLinearGradient(new(0, 0), new(0, size.Y), [Tones.HoneyLight, Tones.Honey], null, SKShaderTileMode.Clamp);
        for (int i = 0; i < parts; i++)
        {
            var all = SKRect.Create(i * (width + Gap), 0, width, size.Y);
            (paint.Shader, paint.Color) = (null, Tones.Track);
            canvas.DrawRoundRect(all, radius, radius, paint);
            float part = Math.Clamp(filled - i, 0, 1);
            if (part <= 0) continue;
            (paint.Shader, paint.Color) = (honey, SKColors.Black);
            // A beginning is at least a dot.
            canvas.DrawRoundRect(all with { Right = all.Left + Math.Max(size.Y, width * part) }, radius, radius, paint);
        }
    }
}
