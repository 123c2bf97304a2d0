namespace Twinsight.Game;

/// <summary>Shows a place of a level where something is that the player has not found: with rings around it, and all else in the dark.</summary>
public sealed class LevelHints(LevelMarks marks, CameraController cameras, HintDarkScreen darkScreen)
{
    private const float ZoomOutTime = 0.1f;

    private HintItem? _current;
    private bool _isExpected;

    public bool IsShown => _current != null;

    /// <summary>Whether one is shown, or was paid for and is about to be.</summary>
    public bool IsGiven => IsShown || _isExpected;

    /// <summary>One was paid for, and is about to be shown.</summary>
    public void Expect() => _isExpected = true;

    /// <param name="size">How much larger than usual its rings are.</param>
    public void Show(Vector2 place, float size, GameImagesController images)
    {
        var hint = _current = CreateHintObject(place, size);
        images.SetZoomPercents(1);
        cameras.ZoomOut(() =>
        {
            if (_current == hint) hint.Run(Darken(place, images));
        }, ZoomOutTime);
    }

    /// <summary>Puts rings around a place of both pictures.</summary>
    public HintItem CreateHintObject(Vector2 place, float size = 1) => marks.Put<HintItem>(HintItem.Blueprint, place, size);

    /// <summary>Darkens the screen except for a place of both pictures, and stays there when the window changes its size.</summary>
    public IEnumerator<Wait> Darken(Vector2 place, GameImagesController images)
    {
        yield return Wait.Until(() => images.IsInit);
        Vector2[] holes = new Vector2[images.Prints.Count], shown = [];
        do
        {
            images.FindOnScreen(cameras.WorldToViewPosition(place, GameCamera.CameraA), holes);
            if (!shown.AsSpan().SequenceEqual(holes)) darkScreen.Show(shown = [.. holes]);
            yield return Wait.NextFrame;
        }
        while (darkScreen.State);
    }

    /// <summary>Something was found, there or elsewhere.</summary>
    public void ClearHint()
    {
        _current?.Node.Destroy();
        (_current, _isExpected) = (null, false);
        LightUp();
    }

    public void LightUp()
    {
        if (darkScreen.State) darkScreen.Hide();
    }
}
