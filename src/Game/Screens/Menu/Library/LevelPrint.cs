namespace Twinsight.Game;

/// <summary>A level's picture on the upper edge of a popup, with a mark at its corner.</summary>
public sealed class LevelPrint : Component, IPreviewItem
{
    // The pictures of menus are squares, of which nothing may be cut off.
    private const float MarkSize = 62, MarkOut = 24, MarkUp = 26;

    private readonly ILevelPreviews _previews;
    private readonly Print _print;
    private readonly Image _mark;
    private readonly int _id;

    private LevelPrint(ILevelPreviews previews, Print print, Image mark)
    {
        (_previews, _print, _mark) = (previews, print, mark);
        _id = previews.RegisterItem(this);
    }

    public static LevelPrint Put(PopupBody popup, ILevelPreviews previews)
    {
        var print = Print.Put(popup.PutOnTop(new Vector2(Measures.Of(200, phone: 172))));
        print.Node.Stretch();
        // Until the picture comes.
        Cards.Put(print.Content, Tone.Well, 0).Node.Stretch().ToBack();
        var mark = Pictures.Icon(print.Node, "crown-color", MarkSize);
        mark.Node.Anchor = Vector2.One;
        mark.Node.Offset = new Vector2(MarkOut - MarkSize / 2, MarkUp - MarkSize / 2);
        mark.Node.Active = false;
        return print.Node.Add(new LevelPrint(previews, print, mark));
    }

    public void Show(Level level, bool color)
    {
        // It has kept the one before, also while the popup was closed.
        _previews.Release(_id);
        _print.Image.Picture = null;
        _previews.GetSprite(_id, level.ContentUrl, color);
    }

    /// <summary>Gives the grey picture its colours, in a flash of light.</summary>
    /// <param name="then">Called when the player has seen it.</param>
    public void Unlock(Level level, Action then)
    {
        var light = new Node("Light", _print.Content).Stretch().Add(new Plate { Color = SKColors.White.WithAlpha(0), CatchesInput = false });
        Flights.Sparkle(_print.Node);
        new Sequence(light)
            .Append(light.AlphaTo(1, 0.15))
            .Call(() => _previews.GetSprite(_id, level.ContentUrl, color: true))
            .Append(light.AlphaTo(0, 0.5))
            .Interval(0.5)
            .OnEnd(() =>
            {
                light.Node.Destroy();
                then();
            });
    }

    /// <param name="icon">Null for none.</param>
    /// <param name="angle">How far it is turned to the right.</param>
    public void ShowMark(string? icon, float angle = 0)
    {
        _mark.Node.Active = icon != null;
        _mark.Node.Rotation = -angle;
        if (icon != null) _mark.ShowIcon(icon);
    }

    public void SetSprite(Texture sprite, bool color) => _print.Image.Picture = sprite;

    protected override void OnDestroy() => _previews.UnregisterItem(_id);
}
