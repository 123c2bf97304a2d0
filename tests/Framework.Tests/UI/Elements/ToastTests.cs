/*
 * Checks how a toast slides, calls back, closes and grows. The constructor puts a new toast on the
 * stage for each test case; a test then gives it words with OnInit before it calls PlayShow or
 * PlayHide. The stage's clock is stepped by hand, so the tests can look at the toast in the middle
 * of its slide. Callbacks write to the stage's event list.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class ToastTests : IDisposable
{
    private readonly ElementStage _stage = new();
    private readonly ToastController _toast;

    public ToastTests() => _toast = Toast.Put(_stage.Screen);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_toast_slides_in_and_stays_until_its_owner_hides_it()
    {
        _toast.OnInit(new ToastControllerSettings(Words.Plain("Offline"), Words.Plain("No pictures."), () => _stage.RecordedEvents.Add("cross"), overrideColors: true));
        _toast.OnSubscribe();
        // Must be read before PlayShow, which moves the node 142 units above this place.
        var rest = _toast.StartAnchoredPosition;
        _toast.PlayShow(() => _stage.RecordedEvents.Add("shown"), needAnimation: true);
        Assert.Equal((rest + new Vector2(0, 142), 0), (_toast.Node.Offset, _toast.Group.Alpha));
        // 0.29 and then 0.02 seconds enclose the end of the slide: nothing may be reported at
        // 0.29, and all must be done at 0.31.
        _stage.Game.StepSeconds(0.29);
        Assert.Empty(_stage.RecordedEvents);
        _stage.Game.StepSeconds(0.02);
        Assert.Equal((rest, 1), (_toast.Node.Offset, _toast.Group.Alpha));
        _stage.Game.StepSeconds(10);
        var (cross, card) = (_stage.Game.Find("Close"), _toast.Node);
        Assert.True(cross.ToScreen(cross.Rect.Max).X < card.ToScreen(card.Rect.Max).X && cross.ToScreen(cross.Rect.Max).Y < card.ToScreen(card.Rect.Max).Y);
        // The whole corner of the card closes the toast, because on a phone the cross is smaller than a finger.
        _stage.Game.TapAt(card.ToScreen(card.Rect.Max - new Vector2(5)));
        Assert.Equal(["shown", "cross"], _stage.RecordedEvents);
        // A click on the cross only calls the owner. The toast stays active until PlayHide.
        Assert.True(_toast.Node.Active);

        _toast.PlayHide(() => _stage.RecordedEvents.Add("hidden"), needAnimation: true);
        _stage.Game.StepSeconds(0.1);
        // While the toast slides out, clicks go through it.
        _stage.Game.TapAt(card.ToScreen(card.Rect.Max - new Vector2(5)));
        _stage.Game.StepSeconds(0.21);
        Assert.Equal(["shown", "cross", "hidden"], _stage.RecordedEvents);
        Assert.False(_toast.Node.Active);
    }

    [Fact]
    public void Hiding_a_toast_while_it_appears_continues_from_its_current_place()
    {
        _toast.OnInit(new ToastControllerSettings(Words.Plain("Offline"), Words.Plain("No pictures."), null, overrideColors: false));
        _toast.PlayShow(() => _stage.RecordedEvents.Add("shown"), needAnimation: true);
        _stage.Game.StepSeconds(0.15);
        var place = _toast.Node.Offset;
        _toast.PlayHide(() => _stage.RecordedEvents.Add("hidden"), needAnimation: true);
        Assert.Equal(place, _toast.Node.Offset);
        _stage.Game.StepSeconds(0.31);
        // The interrupted slide never reports "shown"; only the callback of PlayHide runs.
        Assert.Equal(["hidden"], _stage.RecordedEvents);
        Assert.False(_toast.Node.Active);
    }

    [Theory]
    [InlineData("Some pictures will load later.", 90, 90)]
    [InlineData("This is so long that it needs many lines: the pictures of this year and of the last one could not be loaded, because nobody answers at the other end of the line.", 100, 200)]
    public void A_toast_grows_with_its_text(string words, float least, float most)
    {
        _toast.OnInit(new ToastControllerSettings(Words.Plain("Offline"), Words.Plain(words), null, overrideColors: false));
        _toast.PlayShow(null, needAnimation: false);
        Assert.Equal(355, _toast.Node.Width);
        Assert.InRange(_toast.Node.Height, least, most);
        // The fixed parts add up to 12 + 22 + 4 + 12 = 50, so a description up to 40 high keeps
        // the least height of 90. One that is 70.2 high gives 120.2, rounded up to 121.
        Assert.Equal(Math.Max(90, MathF.Ceiling(12 + 22 + 4 + _toast.Description.PreferredHeight + 12)), _toast.Node.Height, 0.01f);
    }
}
