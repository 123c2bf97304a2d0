namespace Twinsight.Game;

/// <summary>Shows hints in a level: rings around a difference that has not been found yet, with the rest of the screen darkened.</summary>
public sealed class LevelHints(LevelMarks marks, CameraController cameras, HintDarkScreen darkScreen)
{
    private const float ZoomOutTime = 0.1f;

    private HintItem? _current;
    private bool _isPending;

    public bool IsShown => _current != null;

    /// <summary>Whether a hint is shown, or is paid for and about to be shown.</summary>
    public bool IsShownOrPending => IsShown || _isPending;

    /// <summary>Notes that a hint is paid for and about to be shown.</summary>
    public void SetPending() => _isPending = true;

    /// <param name="size">The size of the rings; 1 is the normal size.</param>
    public void Show(Vector2 place, float size, GameImagesController images)
    {
        var hint = _current = CreateHintObject(place, size);
        images.SetZoomPercents(1);
        cameras.ZoomOut(() =>
        {
            if (_current == hint) hint.Run(DarkenAround(place, images));
        }, ZoomOutTime);
    }

    /// <summary>Puts the rings of a hint around a place on both pictures.</summary>
    public HintItem CreateHintObject(Vector2 place, float size = 1) => marks.Put<HintItem>(HintItem.Blueprint, place, size);

    /// <summary>Darkens the screen except for a place on both pictures. The holes follow when the window is resized.</summary>
    public IEnumerator<Wait> DarkenAround(Vector2 place, GameImagesController images)
    {
        yield return Wait.Until(() => images.IsInit);
        Vector2[] holes = new Vector2[images.Prints.Count], shown = [];
        do
        {
            images.GetScreenPositions(cameras.WorldToViewPosition(place, GameCamera.CameraA), holes);
            if (!shown.AsSpan().SequenceEqual(holes)) darkScreen.Show(shown = [.. holes]);
            yield return Wait.NextFrame;
        }
        while (darkScreen.State);
    }

    /// <summary>Removes the hint after any difference was found.</summary>
    public void ClearHint()
    {
        _current?.Node.Destroy();
        (_current, _isPending) = (null, false);
        RemoveDarkness();
    }

    public void RemoveDarkness()
    {
        if (darkScreen.State) darkScreen.Hide();
    }
}
