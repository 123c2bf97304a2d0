namespace Twinsight.Game;

/// <summary>Covers a level's screen for a break and uncovers it afterwards, by fading or with an animal and a shade.</summary>
public sealed class GameScreenInterAnimation : Component
{
    private const float AnimationDuration = 0.6f, QuickDuration = 0.3f, ShadeDuration = 0.1f, SmallScale = 0.5f, FadedAlpha = 0.5f;
    private const string EmotionKey = "twinsight_glinter_emotion";

    private readonly DevicePrefsDataProvider _dataProvider = new(new RuntimeJsonProvider());
    private readonly Group[] _canvases;
    private readonly BreakPicture _picture;
    private readonly Group _emotionsContainer;
    private readonly PlainColor _shadowImage;
    private readonly BaseEmotionAnimator?[] _emotions = new BaseEmotionAnimator?[BreakAnimals.Count];
    private Sequence? _sequence;

    private GameScreenInterAnimation(Group[] canvases, BreakPicture picture, PlainColor shadowImage)
    {
        (_canvases, _picture, _shadowImage) = (canvases, picture, shadowImage);
        _emotionsContainer = picture.Node.Add(new Group());
    }

    /// <summary>The index of the next animal, which is saved for later sessions. An invalid index becomes 0.</summary>
    public int EmotionIndex
    {
        get => ToValidIndex(_dataProvider.GetValue(EmotionKey, 0));
        set => _dataProvider.SetValue(EmotionKey, ToValidIndex(value));
    }

    /// <param name="layers">The nodes to fade out; only the background of the screen stays visible.</param>
    public static GameScreenInterAnimation Put(Node window, params Node[] layers)
    {
        var node = new Node("Break", window).Stretch();
        var shade = new Node("Shade", node) { Active = false }.Stretch().Add(new PlainColor { CatchesInput = false });
        return node.Add(new GameScreenInterAnimation(Array.ConvertAll(layers, static layer => layer.GetOrAdd<Group>()), BreakPicture.Put(node), shade));
    }

    /// <summary>Covers the screen, and calls back when nothing of the level is visible any more.</summary>
    public void HideUi(Action onComplete, bool showEmotions)
    {
        _sequence?.Stop();
        SetCanvasesAlpha(1);
        _shadowImage.Color = SKColors.Black.WithAlpha(0);
        _shadowImage.Node.Active = true;
        UpdateEmotionsShadowSize(1);
        _picture.Node.Active = _picture.Stars.Active = false;
        _sequence = new Sequence(this);
        if (showEmotions) CoverWithEmotion(_sequence);
        else
        {
            FadeCanvases(_sequence, 0);
            _sequence.Append(_shadowImage.AlphaTo(1, AnimationDuration));
        }
        _sequence.Call(onComplete);
    }

    /// <summary>Uncovers the screen, and calls back when all of it is visible.</summary>
    /// <param name="showEmotions">The same value with which the screen was covered.</param>
    public void ShowUi(Action onComplete, bool showEmotions)
    {
        _sequence?.Stop();
        _shadowImage.Color = SKColors.Black;
        _shadowImage.Node.Active = true;
        _picture.Node.Active = false;
        _sequence = new Sequence(this);
        if (showEmotions) _sequence.Append(ShadeTo(1, 0));
        else
        {
            SetCanvasesAlpha(0);
            _sequence.Append(_shadowImage.AlphaTo(0, AnimationDuration));
            FadeCanvases(_sequence, 1);
        }
        _sequence.Call(() =>
        {
            _shadowImage.Node.Active = false;
            onComplete();
        });
    }

    /// <summary>Shows one animal and hides the others.</summary>
    public BaseEmotionAnimator ShowEmotion(int emotionIndex)
    {
        foreach (var other in _emotions) other?.Node.Parent?.Active = false;
        var emotion = _emotions[emotionIndex] ??= BreakAnimals.All[emotionIndex](_picture.Middle);
        emotion.Node.Parent?.Active = true;
        emotion.SaveInitialState();
        return emotion;
    }

    public void SetCanvasesAlpha(float value)
    {
        foreach (var canvas in _canvases) canvas.Alpha = value;
    }

    /// <summary>Sets how much of the screen's height the shade covers, from the lower edge.</summary>
    public void UpdateEmotionsShadowSize(float value) => _shadowImage.Node.AnchorMax = new Vector2(1, value);

    private static int ToValidIndex(int index) => index >= 0 && index < BreakAnimals.Count ? index : 0;

    private void CoverWithEmotion(Sequence cover)
    {
        var container = _picture.Node;
        container.Active = true;
        (_emotionsContainer.Alpha, container.Scale) = (0, new Vector2(SmallScale));
        var emotion = ShowEmotion(EmotionIndex);
        cover.Call(() =>
        {
            _emotionsContainer.Alpha = 1;
            EmotionIndex++;
            _picture.Stars.Active = true;
        });
        cover.Append(container.ScaleTo(1, AnimationDuration).Ease(Easing.OutBack));
        cover.Append(emotion.CreateEmotionTween());
        cover.Append(_emotionsContainer.AlphaTo(FadedAlpha, QuickDuration)).Join(container.ScaleTo(0, QuickDuration));
        cover.Call(emotion.RestoreInitialState);
        cover.Append(ShadeTo(0, 1)).Join(_shadowImage.AlphaTo(1, ShadeDuration));
    }

    private Tween ShadeTo(float from, float to) => Tween.Value(from, to, QuickDuration, UpdateEmotionsShadowSize, this);

    private void FadeCanvases(Sequence sequence, float alpha)
    {
        for (int i = 0; i < _canvases.Length; i++)
        {
            var fade = _canvases[i].AlphaTo(alpha, AnimationDuration);
            if (i == 0) sequence.Append(fade);
            else sequence.Join(fade);
        }
    }
}
