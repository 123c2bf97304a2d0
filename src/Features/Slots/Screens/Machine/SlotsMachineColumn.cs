namespace Twinsight.Slots;

/// <summary>A reel of the slot machine. Its symbols move up until the result is in the centre.</summary>
public sealed class SlotsMachineColumn : Graphic
{
    /// <summary>The delay before the reels start to move, in seconds.</summary>
    public const float SpinDelay = 0.1f;

    // More rows than are visible, because one appears at the bottom while another leaves at the top.
    private const int Rows = 5, Middle = Rows / 2;
    private const float RowHeight = 78, SymbolSize = 66;

    // How far a reel moves back before the spin and swings at its end, in rows; and the part of the spin at which the swing begins.
    private const float WindUp = 0.16f, Swing = 0.3f, SwingBegins = 0.8f;

    // The motion blur at full speed and the smallest one, relative to the height of a symbol.
    private const float MaxBlur = 0.35f, MinBlur = 0.02f;

    /// <summary>A slow start and a slow end, as for heavy objects.</summary>
    internal static readonly Func<float, float> SpinEase = Easing.Curve(0.64f, 0.04f, 0.35f, 1);

    private readonly PicturePaint _paint = new();
    private readonly Material _blur = new();

    // The strip positions that the rows showed before this spin, from the top.
    private readonly int[] _rows = new int[Rows];
    private SlotsSlotMachineController? _machine;
    private int _column;
    private float _turnedRows, _symbolGrowth;
    private bool _isPrepared;
    private Tween? _spin;

    public SlotsMachineColumn() => CatchesInput = false;

    /// <summary>Connects the reel to the machine, which saves the visible positions while the screen is closed.</summary>
    public void Initialize(SlotsSlotMachineController machine, int columnIndex, int columnCount)
    {
        (_machine, _column) = (machine, columnIndex);
        if (_machine.ColumnValues == null)
        {
            _machine.ColumnValues = new int[columnCount, Rows];
            for (int column = 0; column < columnCount; column++)
                for (int row = 0; row < Rows; row++) _machine.ColumnValues[column, row] = row;
        }
        UpdateImages();
    }

    /// <summary>Spins the reel in real time: a slow computer skips frames, but the reel stops on time.</summary>
    /// <param name="time">The duration of the spin in seconds, without the delay.</param>
    /// <param name="spinsCount">The number of symbols by which the reel turns, and the strip position that stops in the centre.</param>
    public void Spin(float time, int spinsCount)
    {
        if (_machine?.ColumnValues is not { } values) return;
        // Complete the previous spin, in case it is still running.
        UiTweenUtils.SafeKill(_spin, complete: true);
        for (int row = 0; row < Rows; row++) values[_column, row] = spinsCount + row - Middle;
        // Each reel starts a little later than the previous one.
        float release = SpinDelay + 0.07f * _column, blur = MaxBlur * spinsCount / SlotsTabSlotMachine.MaxSpinsCount;
        _spin = Tween.Value(0, SpinDelay + time, SpinDelay + time, seconds =>
        {
            float part = Math.Clamp((seconds - SpinDelay) / time, 0, 1);
            _turnedRows = spinsCount * SpinEase(part) + GetOvershoot(part) - WindUp * MathF.Sin(MathF.PI * Math.Min(1, seconds / release));
            _blur.MotionBlur = RoundBlur(blur * SpinEase(1 - MathF.Abs(2 * part - 1)));
            Changed();
        }, this).Ease(Easing.Linear).InRealTime().OnEnd(UpdateImages);
    }

    /// <summary>Animates the symbol in the centre, because it has won.</summary>
    public void Celebrate() => Tween.Value(0, 1, 0.5, part => Set(ref _symbolGrowth, 0.22f * MathF.Sin(MathF.PI * part)), this).Ease(Easing.OutCubic);

    /// <summary>Shows the positions that the machine has saved.</summary>
    public void UpdateImages()
    {
        for (int row = 0; row < Rows; row++) _rows[row] = _machine?.ColumnValues?[_column, row] ?? row;
        (_turnedRows, _blur.MotionBlur) = (0, 0);
        Changed();
    }

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_machine is not { IsReady: true }) return;
        int whole = (int)MathF.Floor(_turnedRows);
        float left = (size.X - SymbolSize) / 2, middle = (size.Y - SymbolSize) / 2 + (whole - _turnedRows) * RowHeight;
        for (int row = 0; row < Rows; row++)
        {
            float top = middle + (row - Middle) * RowHeight;
            if (top > size.Y || top + SymbolSize < 0
                || SlotsPictures.Of(_machine.GetSymbol(GetStripPosition(whole + row), _column)) is not { } picture) continue;
            var place = SKRect.Create(left, top, SymbolSize, SymbolSize);
            if (!_isPrepared && row == Middle) PrepareBlurs(canvas, picture, place);
            if (row == Middle) place.Inflate(SymbolSize * _symbolGrowth / 2, SymbolSize * _symbolGrowth / 2);
            _paint.Draw(canvas, picture, new SKRect(0, 0, picture.Size.X, picture.Size.Y), place, SKColors.White, alpha, _blur);
        }
    }

    protected override void OnDisable() => UiTweenUtils.SafeKill(_spin, complete: true);

    protected override void OnDestroy()
    {
        _paint.Dispose();
        _blur.Dispose();
    }

    /// <summary>
    /// Draws a symbol once with each blur, almost invisibly. Otherwise the first spin would wait until the graphics card has compiled its programs.
    /// </summary>
    private void PrepareBlurs(SKCanvas canvas, Picture picture, SKRect place)
    {
        _isPrepared = true;
        for (float blur = MinBlur; blur < MaxBlur; blur *= 2)
        {
            _blur.MotionBlur = blur;
            _paint.Draw(canvas, picture, new SKRect(0, 0, picture.Size.X, picture.Size.Y), place, SKColors.White, 1 / 255f, _blur);
        }
        _blur.MotionBlur = 0;
    }

    /// <summary>Rounds a blur down to a few steps, each twice as strong as the previous one, because the graphics card needs a program for each.</summary>
    private static float RoundBlur(float blur) => blur < MinBlur ? 0 : MinBlur * MathF.Pow(2, MathF.Floor(MathF.Log2(blur / MinBlur)));

    /// <summary>Returns the strip position for a row, counted from the top row before this spin.</summary>
    private int GetStripPosition(int row) => row < 0 ? _rows[0] + row : row < Rows ? _rows[row] : row - Middle;

    /// <summary>Returns how far the reel swings beyond its last symbol, at a part of the spin.</summary>
    private static float GetOvershoot(float part)
    {
        float swing = Math.Max(0, (part - SwingBegins) / (1 - SwingBegins));
        return Swing * MathF.Sin(MathF.Tau * swing) * (1 - swing);
    }
}
