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

    public void Show(Vector2 place, GameImagesController images)
    {
        images.SetZoomPercents(1);
        var hint = _current = CreateHintObject(place);
        cameras.ZoomOut(() =>
        {
            if (_current == hint) hint.Run(Darken(place, images));
        }, ZoomOutTime);
    }

    /// <summary>Puts rings around a place of both pictures.</summary>
    public HintItem CreateHintObject(Vector2 place) => marks.Put<HintItem>(HintItem.Blueprint, place);

    /// <summary>Darkens the screen except for a place of both pictures, and stays there when the window changes its size.</summary>
    public IEnumerator<Wait> Darken(Vector2 place, GameImagesController images)
    {
        yield return Wait.Until(() => images.IsInit);
        Vector2[] holes = new Vector2[images.Prints.Count], shown = [];
        do
        {
            float size = images.FindHoles(cameras.WorldToViewPosition(place, GameCamera.CameraA), HintDarkScreen.MostHoleSize, holes);
            if (!shown.AsSpan().SequenceEqual(holes)) darkScreen.Show(shown = [.. holes], size);
            yield return Wait.NextFrame;
        }
        while (darkScreen.State);
    }

    /// <summary>Something was found, there or elsewhere.</summary>
    public void ClearHint()
    {
        _current?.Node.Destroy();
        (_current, _isExpected) = (null, false);
        darkScreen.Lift();
    }

    /// <summary>Whoever clicks into the dark wants it to go. The rings stay.</summary>
    public bool TakeClick(Vector2 screenPosition)
    {
        if (!darkScreen.Covers(screenPosition)) return false;
        darkScreen.Hide();
        return true;
    }

    public void LightUp()
    {
        if (darkScreen.State) darkScreen.Hide();
    }
}
