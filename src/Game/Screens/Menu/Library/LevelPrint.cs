namespace Twinsight.Game;

/// <summary>A level's picture on the upper edge of a popup, with an icon at its corner.</summary>
public sealed class LevelPrint : Component, IPreviewItem
{
    // The size of the icon, and how far it extends beyond the picture to the right and upwards.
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
        // Shown until the picture is loaded.
        Cards.Put(print.Content, Tone.Well, 0).Node.Stretch().ToBack();
        var mark = Pictures.Icon(print.Node, "crown-color", MarkSize);
        mark.Node.Anchor = Vector2.One;
        mark.Node.Offset = new Vector2(MarkOut - MarkSize / 2, MarkUp - MarkSize / 2);
        mark.Node.Active = false;
        return print.Node.Add(new LevelPrint(previews, print, mark));
    }

    public void Show(Level level, bool color)
    {
        // The previous picture is still there, even if the popup was closed in between.
        _previews.Release(_id);
        _print.Image.Picture = null;
        _previews.GetSprite(_id, level.ContentUrl, color);
    }

    /// <summary>Changes the picture from grey to colour, in a flash of light.</summary>
    /// <param name="then">Called at the end of the animation.</param>
    public void PlayUnlock(Level level, Action then)
    {
        var light = new Node("Light", _print.Content).Stretch().Add(new Plate { Color = SKColors.White.WithAlpha(0), CatchesInput = false });
        FlyingStars.Sparkle(_print.Node);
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

    /// <param name="icon">The name of the icon; null for none.</param>
    /// <param name="angle">The clockwise rotation in degrees.</param>
    public void ShowMark(string? icon, float angle = 0)
    {
        _mark.Node.Active = icon != null;
        _mark.Node.Rotation = -angle;
        if (icon != null) _mark.ShowIcon(icon);
    }

    public void SetSprite(Texture sprite, bool color) => _print.Image.Picture = sprite;

    protected override void OnDestroy() => _previews.UnregisterItem(_id);
}
