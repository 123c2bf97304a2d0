namespace Twinsight.Game;

/// <summary>Shows a place of a level where something is that the player has not found: with rings around it, and all else in the dark.</summary>
public sealed class LevelHints(LevelMarks marks, CameraController cameras, HintDarkScreen darkScreen)
{
    private const float ZoomOutTime = 0.1f;

    // The light of a hint, in parts of the largest one.
    private const float LeastLight = 0.4f, MostLight = 0.7f;

    private HintItem? _current;
    private Vector2[] _others = [];
    private bool _isExpected;

    public bool IsShown => _current != null;

    /// <summary>Whether one is shown, or was paid for and is about to be.</summary>
    public bool IsGiven => IsShown || _isExpected;

    /// <summary>One was paid for, and is about to be shown.</summary>
    public void Expect() => _isExpected = true;

    /// <param name="size">How much larger than usual its rings are.</param>
    /// <param name="others">Where else something is. The light shows nothing of that, if it lies far enough away.</param>
    public void Show(Vector2 place, float size, Vector2[] others, GameImagesController images)
    {
        (_current, _others) = (CreateHintObject(place, size), others);
        ShowAgain(images);
    }

    /// <summary>The light falls on the hint that was paid for, or its rings swell where it does already.</summary>
    public void ShowAgain(GameImagesController images)
    {
        if (_current is not { } hint) return;
        if (darkScreen.State)
        {
            hint.Node.PunchScale(new Vector2(0.5f), 0.6, 3);
            return;
        }
        images.SetZoomPercents(1);
        cameras.ZoomOut(() =>
        {
            if (_current == hint) hint.Run(Darken(hint.Node.Position, FindLight(hint.Node.Position, images), images));
        }, ZoomOutTime);
    }

    /// <summary>Puts rings around a place of both pictures.</summary>
    public HintItem CreateHintObject(Vector2 place, float size = 1) => marks.Put<HintItem>(HintItem.Blueprint, place, size);

    /// <summary>Darkens the screen except for a place of both pictures, and stays there when the window changes its size.</summary>
    /// <param name="most">How wide the light is at most, in parts of the screen's width.</param>
    public IEnumerator<Wait> Darken(Vector2 place, float most, GameImagesController images)
    {
        yield return Wait.Until(() => images.IsInit);
        Vector2[] holes = new Vector2[images.Prints.Count], shown = [];
        do
        {
            float size = images.FindHoles(cameras.WorldToViewPosition(place, GameCamera.CameraA), most, holes);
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
        LightUp();
    }

    /// <summary>The player puts the dark around a hint away. The rings stay.</summary>
    /// <returns>Whether there was any.</returns>
    public bool Lift()
    {
        if (!IsShown || !darkScreen.State) return false;
        darkScreen.Hide();
        return true;
    }

    public void LightUp()
    {
        if (darkScreen.State) darkScreen.Hide();
    }

    private float FindLight(Vector2 place, GameImagesController images)
    {
        float least = HintDarkScreen.MostHoleSize * LeastLight, size = HintDarkScreen.MostHoleSize * MostLight;
        var middle = OnScreen(place);
        foreach (var other in _others) size = Math.Min(size, 2 * Vector2.Distance(middle, OnScreen(other)) / App.Current.Screen.Size.X - least / 2);
        return Math.Max(size, least);

        Vector2 OnScreen(Vector2 point) =>
            images.ObjectPositionToScreenViewPositions(cameras.WorldToViewPosition(point, GameCamera.CameraA))[0] * App.Current.Screen.Size;
    }
}
