namespace Twinsight.Game.Pictavo;

/// <summary>The place of a piece in the picture. It shows nothing until the piece is there.</summary>
public sealed class OriginalPiece : Component
{
    private readonly Sprite _sprite;

    public OriginalPiece(Sprite sprite)
    {
        _sprite = sprite;
        sprite.Enabled = false;
    }

    public Picture? Picture => _sprite.Picture;

    /// <summary>Lets what belongs here appear.</summary>
    public void Show(double seconds)
    {
        if (_sprite.Enabled) return;
        _sprite.Enabled = true;
        _sprite.Color = _sprite.Color.WithAlpha(0);
        _sprite.AlphaTo(1, seconds);
    }

    /// <summary>The picture is finished: whatever was on its way is there.</summary>
    public void ShowNow()
    {
        App.Current.Tweens.Stop(_sprite);
        _sprite.Enabled = true;
        _sprite.Color = _sprite.Color.WithAlpha(255);
    }
}
