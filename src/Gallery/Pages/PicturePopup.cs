namespace Twinsight.Gallery;

/// <summary>Shows a picture of the album and asks whether to play it again.</summary>
internal sealed class PicturePopup(Print print, SimpleButton play) : AbstractWindowViewController, IOpen<Picture>
{
    public override string ScreenId => "album_picture";

    public static PicturePopup Build(Node window)
    {
        var popup = PopupFrame.Put(window, title: Words.Plain("Play this one again?"), text: Words.Plain("Your golden token stays yours."));
        var play = Buttons.Primary(popup.Buttons, Words.Plain("Play"), "replay");
        Buttons.Text(popup.Buttons, Words.Plain("Not now")).GoesBack();
        return new PicturePopup(popup.PutPrint(), play);
    }

    public void Open(Picture value) => print.Image.Picture = value;

    protected override void OnSubscribe() => play.Subscribe(() => _manager.Back());
}
