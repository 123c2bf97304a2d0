namespace Twinsight.Game.Pictavo;

/// <summary>The place of a piece in the picture. Its sprite is hidden until the piece is placed.</summary>
public sealed class OriginalPiece : Component
{
    private readonly Sprite _sprite;

    public OriginalPiece(Sprite sprite)
    {
        _sprite = sprite;
        sprite.Enabled = false;
    }

    public Picture? Picture => _sprite.Picture;

    /// <summary>Fades in the sprite.</summary>
    public void Show(double seconds)
    {
        if (_sprite.Enabled) return;
        _sprite.Enabled = true;
        _sprite.Color = _sprite.Color.WithAlpha(0);
        _sprite.AlphaTo(1, seconds);
    }

    /// <summary>Shows the sprite at once and ends a running fade, because the picture is finished.</summary>
    public void ShowNow()
    {
        App.Current.Tweens.Stop(_sprite);
        _sprite.Enabled = true;
        _sprite.Color = _sprite.Color.WithAlpha(255);
    }
}
