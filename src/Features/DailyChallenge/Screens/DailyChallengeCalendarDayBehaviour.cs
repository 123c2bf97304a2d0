namespace Twinsight.DailyChallenge;

/// <summary>A day in the calendar: its number with a ring for its progress, or a star when it is completed.</summary>
public sealed class DailyChallengeCalendarDayBehaviour : Component
{
    private const float SelectSeconds = 0.2f, LandSeconds = 0.4f, LandGlow = 0.5f;

    private const float NumberPart = 0.3f;

    private readonly DayDrawing _face;
    private readonly Text _number;
    private readonly Button _button;
    private Tween? _selecting;

    private DailyChallengeCalendarDayBehaviour(DayDrawing face, Text number, Button button) => (_face, _number, _button) = (face, number, button);

    private static float MinNumberSize => Measures.Of(18, phone: 15);

    /// <summary>The day that is shown.</summary>
    public DailyChallengeCalendarDayData Data { get; private set; } = DailyChallengeCalendarDayData.Blank;

    /// <param name="onClick">Called when the player selects the day; never for a future day.</param>
    public static DailyChallengeCalendarDayBehaviour Put(Node parent, Action<DailyChallengeCalendarDayBehaviour> onClick)
    {
        var node = new Node("Day", parent);
        var face = node.Add(new DayDrawing());
        var number = Labels.Line(node, TypeStyle.H3.WithSize(MinNumberSize), Words.Plain(""));
        var button = node.Add(new Button { Colors = ControlColors.Unchanged, Corner = Measures.Of(30, phone: 19) });
        button.StateChanged += state => face.IsHovered = state is ControlState.Hovered or ControlState.Pressed;
        var day = node.Add(new DailyChallengeCalendarDayBehaviour(face, number, button));
        button.Clicked += () => onClick(day);
        return day;
    }

    /// <param name="isAwaited">Whether the star animation of the day has not been played yet; until then it doesn't look completed.</param>
    public void SetData(DailyChallengeCalendarDayData data, bool isSelected, bool isAwaited = false)
    {
        Data = data;
        bool isDone = data.IsComplete && !isAwaited && !data.IsLocked;
        Node.Active = data.State == DailyChallengeDayState.Day;
        _button.Interactable = !data.IsLocked;
        _face.Progress = isDone ? 1 : data.IsLocked || data.IsComplete ? 0 : data.Progress;
        _number.Node.Active = !isDone;
        _number.Node.Get<LocalizedRichComponent>()?.ProjectFontStyle = data.IsLocked ? ProjectFontStyle.BodyDefault : ProjectFontStyle.HeadlineBold;
        _number.SetText(data.Date.Day);
        Select(isSelected && !data.IsLocked, animated: false);
    }

    protected override void OnResize() => _number.FontSize = Math.Max(MinNumberSize, NumberPart * Node.Height);

    public void Select(bool isSelected, bool animated = true)
    {
        _number.In(isSelected ? DailyThemeColorKey.text_calendar_day_selected
            : Data.IsLocked ? DailyThemeColorKey.text_calendar_day_locked : DailyThemeColorKey.text_calendar_day_unlocked);
        _selecting?.Stop();
        if (animated) _selecting = Tween.Value(_face.Selection, isSelected ? 1 : 0, SelectSeconds, value => _face.Selection = value, this);
        else _face.Selection = isSelected ? 1 : 0;
    }

    /// <summary>Plays one pulse of size and brightness. All days do this in turn when their month is completed.</summary>
    public void ShowWinAnimation(float duration)
    {
        if (Node.Active) Tween.Value(0, 1, duration / 2, value => _face.Glow = value, this).Ease(Easing.InOutCubic).Loop(LoopKind.ThereAndBack, 2);
    }

    /// <summary>Plays the animation for a star that has reached the day.</summary>
    public void PlayStarLanding()
    {
        Node.Scale = new Vector2(1.35f);
        Node.ScaleTo(1, LandSeconds).Ease(Easing.OutBack);
        Tween.Value(LandGlow, 0, LandSeconds, value => _face.Glow = value, this);
        var sparks = new Node("Sparks", Node).Add(new Particles(ParticleEffects.Burst(Tones.Honey, Tones.HoneyLight, Tones.HoneyLip)));
        Tween.Call(1, sparks.Node.Destroy, sparks);
    }
}

/// <summary>Draws everything of a day except its number, in a single component: up to a hundred days are visible while the pages move.</summary>
internal sealed class DayDrawing : ThemedDrawing
{
    // The ring of an incomplete day is never closed.
    private const float MaxRingPart = 0.975f, StarPart = 0.86f, Swell = 0.14f, Lip = 3;

    private float _progress, _selection, _glow;
    private bool _isHovered;

    /// <summary>The progress of the day, from 0 to 1. At 1, a star replaces the ring.</summary>
    public float Progress
    {
        get => _progress;
        set => Set(ref _progress, value);
    }

    /// <summary>The opacity of the disc behind a selected day, from 0 to 1.</summary>
    public float Selection
    {
        get => _selection;
        set => Set(ref _selection, value);
    }

    /// <summary>The strength of the pulse in size and brightness, from 0 to 1.</summary>
    public float Glow
    {
        get => _glow;
        set => Set(ref _glow, value);
    }

    public bool IsHovered
    {
        set => Set(ref _isHovered, value);
    }

    protected override float Overhang => 12;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float radius = size.X / 2;
        canvas.Translate(radius, radius);
        canvas.Scale(1 + Swell * _glow);
        using var paint = new SKPaint { IsAntialias = true };
        bool isDone = _progress >= 1;
        if (isDone || _isHovered) Disc(isDone ? Tones.HoneySoft : Tones.Inset);
        if (_selection > 0) DrawSelection(canvas, paint, radius);
        if (isDone) DrawStar(canvas, paint, radius * StarPart);
        else if (_progress > 0) DrawRing(canvas, paint, radius);

        void Disc(SKColor color)
        {
            paint.Color = color;
            canvas.DrawCircle(0, 0, radius, paint);
        }
    }

    private void DrawSelection(SKCanvas canvas, SKPaint paint, float radius)
    {
        byte alpha = (byte)(255 * _selection);
        var face = Tones.Of(DailyThemeColorKey.calendar_day_selected);
        paint.Color = face.ShiftLike(Tones.DeepCoral, Tones.DeepCoralLip).WithAlpha(alpha);
        canvas.DrawCircle(0, Lip, radius, paint);
        SKColor[] colors = [face.ShiftLike(Tones.DeepCoral, Tones.DeepCoralLight), face];
        using var coral = SKShader.CreateLinearGradient(new(0, -radius), new(0, radius), colors, null, SKShaderTileMode.Clamp);
        (paint.Shader, paint.Color) = (coral, SKColors.White.WithAlpha(alpha));
        canvas.DrawCircle(0, 0, radius, paint);
        paint.Shader = null;
    }

    private void DrawRing(SKCanvas canvas, SKPaint paint, float radius)
    {
        float width = radius > 25 ? 5 : 4, middle = radius - width / 2 - 1;
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (true, width, SKStrokeCap.Round);
        var back = Tones.Of(DailyThemeColorKey.calendar_day_progress_bar_back_default);
        paint.Color = back.Mix(Tones.Of(DailyThemeColorKey.calendar_day_progress_bar_back_selected), _selection);
        canvas.DrawCircle(0, 0, middle, paint);
        var front = Tones.Of(DailyThemeColorKey.calendar_day_progress_bar_default);
        paint.Color = front.Mix(Tones.Of(DailyThemeColorKey.calendar_day_progress_bar_select), _selection);
        canvas.DrawArc(new SKRect(-middle, -middle, middle, middle), -90, 360 * Math.Min(_progress, MaxRingPart), false, paint);
    }

    private void DrawStar(SKCanvas canvas, SKPaint paint, float reach)
    {
        if (Icons.Get("star-on") is not { } star) return;
        var from = new SKRect(0, 0, star.Size.X, star.Size.Y);
        var to = new SKRect(-reach, -reach, reach, reach);
        paint.Color = SKColors.White;
        star.Draw(canvas, from, to, paint);
        if (_glow <= 0) return;
        using var light = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn);
        (paint.ColorFilter, paint.Color) = (light, SKColors.White.WithAlpha((byte)(170 * _glow)));
        star.Draw(canvas, from, to, paint);
    }
}
