namespace Twinsight.Game;

/// <summary>The star of a difference: it lights up when the difference is found, and flashes when the level is won.</summary>
public sealed class StarObject : Component
{
    // White would be invisible on a white card.
    private static readonly SKColor Flash = new(0xFF, 0xF4, 0xC9);

    private readonly Image _image;
    private readonly Image _onWinAnimation;
    private StarStates _currentState = StarStates.Off;

    private StarObject(Image image, Image onWinAnimation) => (_image, _onWinAnimation) = (image, onWinAnimation);

    public enum StarStates { On, Off, OffRed }

    public StarStates CurrentState
    {
        get => _currentState;
        set
        {
            if (_currentState == value) return;
            _currentState = value;
            _image.ShowIcon(value switch
            {
                StarStates.On => "star-on",
                StarStates.OffRed => "star",
                _ => "star-off",
            });
        }
    }

    public static StarObject Put(Node parent, float size)
    {
        var image = Pictures.Icon(parent, "star-off", size, Tone.Rose);
        var flash = Pictures.Icon(image.Node, "star", size);
        flash.Node.Active = false;
        return image.Node.Add(new StarObject(image, flash));
    }

    /// <summary>Lights up the star with an animation.</summary>
    public void LightUp()
    {
        CurrentState = StarStates.On;
        Node.Scale = new Vector2(1.6f);
        Node.ScaleTo(1, 0.35).Ease(Easing.OutBack);
    }

    public void StartWinAnimation(float animationTime)
    {
        _onWinAnimation.Node.Active = true;
        _onWinAnimation.Color = Flash.WithAlpha(0);
        new Sequence(this)
            .Append(_onWinAnimation.AlphaTo(0.9f, animationTime / 2)).Join(Node.ScaleTo(1.35f, animationTime / 2))
            .Append(_onWinAnimation.AlphaTo(0, animationTime / 2)).Join(Node.ScaleTo(1, animationTime / 2));
    }
}

/// <summary>Creates the row of a level's stars.</summary>
public static class StatusBarHelper
{
    private const int MaxLargeStars = 10;
    private const float SmallStar = 30;

    /// <param name="parent">A node with a row layout.</param>
    public static List<StarObject> CreateStars(int count, Node parent)
    {
        float size = count > MaxLargeStars ? SmallStar : Measures.Of(40, phone: SmallStar);
        var stars = new List<StarObject>(count);
        for (int i = 0; i < count; i++) stars.Add(StarObject.Put(parent, size));
        return stars;
    }
}
