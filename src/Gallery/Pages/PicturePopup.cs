namespace Twinsight.Gallery;

/// <summary>A popup that shows a picture of the album and offers to play it again.</summary>
internal sealed class PicturePopup(Print print, SimpleButton play) : AbstractWindowViewController, IOpen<Picture>
{
    public override string ScreenId => "album_picture";

    public static PicturePopup Build(Node window)
    {
        var popup = PopupFrame.Put(window, title: "level_replay_title", text: "level_replay_text");
        var play = Buttons.Primary(popup.Buttons, "common_play", "replay");
        Buttons.Text(popup.Buttons, "common_not_now").GoesBack();
        return new PicturePopup(popup.PutPrint(), play);
    }

    public void Open(Picture value) => print.Image.Picture = value;

    protected override void OnSubscribe() => play.Subscribe(() => _manager.Back());
}
