namespace Twinsight.Slots;

/// <summary>A reel of the slot machine: its symbols run upwards until the one that counts stands in the middle.</summary>
public sealed class SlotsMachineColumn : Graphic
{
    /// <summary>A column begins to move so long after it was told to.</summary>
    public const float SpinDelay = 0.1f;

    // More rows than are seen: one comes in below while another leaves above.
    private const int Rows = 5, Middle = Rows / 2;
    private const float RowHeight = 78, SymbolSize = 66;

    // How far the pull draws a reel back before it lets go, and how far its weight carries it on; in rows.
    private const float WindUp = 0.16f, Swing = 0.3f, SwingBegins = 0.8f;

    // How far the symbols are smeared at full speed and at least, in parts of their height.
    private const float MaxBlur = 0.35f, MinBlur = 0.02f;

    /// <summary>Heavy things begin and end slowly.</summary>
    internal static readonly Func<float, float> SpinEase = Easing.Curve(0.64f, 0.04f, 0.35f, 1);

    private readonly PicturePaint _paint = new();
    private readonly Material _blur = new();

    // The strip's places that the rows showed before this turn, from the top.
    private readonly int[] _rows = new int[Rows];
    private SlotsSlotMachineController? _machine;
    private int _column;
    private float _turned, _grown;
    private bool _isPrepared;
    private Tween? _spin;

    public SlotsMachineColumn() => CatchesInput = false;

    /// <summary>Takes its place in a machine, which remembers what the reels show while there is no screen.</summary>
    public void Initialize(SlotsSlotMachineController machineController, int columnIndex, int columnCount)
    {
        (_machine, _column) = (machineController, columnIndex);
        if (_machine.ColumnValues == null)
        {
            _machine.ColumnValues = new int[columnCount, Rows];
            for (int column = 0; column < columnCount; column++)
                for (int row = 0; row < Rows; row++) _machine.ColumnValues[column, row] = row;
        }
        UpdateImages();
    }

    /// <summary>
    /// Turns the reel, in real time as all that follows a pull: a slow computer leaves
    /// out pictures, and the reel still stops when it should.
    /// </summary>
    /// <param name="time">Seconds until it stands still, counted from the end of the delay.</param>
    /// <param name="spinsCount">By how many symbols; the one at this place of the strip stops in the middle.</param>
    public void Spin(float time, int spinsCount)
    {
        if (_machine?.ColumnValues is not { } values) return;
        // A quick second pull must not leave anything of the first.
        UiTweenUtils.SafeKill(_spin, complete: true);
        for (int row = 0; row < Rows; row++) values[_column, row] = spinsCount + row - Middle;
        // The next reels are held a little longer.
        float release = SpinDelay + 0.07f * _column, blur = MaxBlur * spinsCount / SlotsTabSlotMachine.MaxSpinsCount;
        _spin = Tween.Value(0, SpinDelay + time, SpinDelay + time, seconds =>
        {
            float part = Math.Clamp((seconds - SpinDelay) / time, 0, 1);
            _turned = spinsCount * SpinEase(part) + WeightAt(part) - WindUp * MathF.Sin(MathF.PI * Math.Min(1, seconds / release));
            _blur.MotionBlur = Step(blur * SpinEase(1 - MathF.Abs(2 * part - 1)));
            Changed();
        }, this).Ease(Easing.Linear).InRealTime().OnEnd(UpdateImages);
    }

    /// <summary>Lets the symbol in the middle jump, because it has won something.</summary>
    public void Celebrate() => Tween.Value(0, 1, 0.5, part => Set(ref _grown, 0.22f * MathF.Sin(MathF.PI * part)), this).Ease(Easing.OutCubic);

    /// <summary>Shows what the machine remembers.</summary>
    public void UpdateImages()
    {
        for (int row = 0; row < Rows; row++) _rows[row] = _machine?.ColumnValues?[_column, row] ?? row;
        (_turned, _blur.MotionBlur) = (0, 0);
        Changed();
    }

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_machine is not { IsReady: true }) return;
        int whole = (int)MathF.Floor(_turned);
        float left = (size.X - SymbolSize) / 2, middle = (size.Y - SymbolSize) / 2 + (whole - _turned) * RowHeight;
        for (int row = 0; row < Rows; row++)
        {
            float top = middle + (row - Middle) * RowHeight;
            if (top > size.Y || top + SymbolSize < 0 || SlotsPictures.Of(_machine.GetSymbol(PlaceOf(whole + row), _column)) is not { } picture) continue;
            var place = SKRect.Create(left, top, SymbolSize, SymbolSize);
            if (!_isPrepared && row == Middle) Prepare(canvas, picture, place);
            if (row == Middle) place.Inflate(SymbolSize * _grown / 2, SymbolSize * _grown / 2);
            _paint.Draw(canvas, picture, new SKRect(0, 0, picture.Size.X, picture.Size.Y), place, SKColors.White, alpha, _blur);
        }
    }

    protected override void OnDisable() => UiTweenUtils.SafeKill(_spin, complete: true);

    protected override void OnDestroy()
    {
        _paint.Dispose();
        _blur.Dispose();
    }

    /// <summary>Smears a symbol in every way once, too faintly to be seen, so that the first pull need not wait for the graphics card's programs.</summary>
    private void Prepare(SKCanvas canvas, Picture picture, SKRect place)
    {
        _isPrepared = true;
        for (float blur = MinBlur; blur < MaxBlur; blur *= 2)
        {
            _blur.MotionBlur = blur;
            _paint.Draw(canvas, picture, new SKRect(0, 0, picture.Size.X, picture.Size.Y), place, SKColors.White, 1 / 255f, _blur);
        }
        _blur.MotionBlur = 0;
    }

    /// <summary>Doubles from one blur to the next: a graphics card has a program of its own for each.</summary>
    private static float Step(float blur) => blur < MinBlur ? 0 : MinBlur * MathF.Pow(2, MathF.Floor(MathF.Log2(blur / MinBlur)));

    /// <summary>The place of the strip that a row shows, counted on from the top row before this turn.</summary>
    private int PlaceOf(int row) => row < 0 ? _rows[0] + row : row < Rows ? _rows[row] : row - Middle;

    /// <summary>Swings beyond the last symbol and back into its notch.</summary>
    private static float WeightAt(float part)
    {
        float swing = Math.Max(0, (part - SwingBegins) / (1 - SwingBegins));
        return Swing * MathF.Sin(MathF.Tau * swing) * (1 - swing);
    }
}
