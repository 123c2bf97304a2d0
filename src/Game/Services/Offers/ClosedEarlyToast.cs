namespace Twinsight.Game;

/// <summary>Tells a player who has closed a video early that there is no reward, and why. It goes by itself and waits for nobody.</summary>
public static class ClosedEarlyToast
{
    [TextKeys]
    public const string Reason = "rewarded_closed_early_text";

    [TextKeys]
    private const string Title = "rewarded_closed_early_title";
    private const double Seconds = 4;
    // Over the windows, under the device's own pages.
    private const int Above = 800;

    /// <summary>Shows it over whatever comes next.</summary>
    public static void Show()
    {
        var screen = new Node("Closed early", App.Current.Scenes.Lasting.Root) { Order = Above };
        screen.Add(new Canvas { Reference = ScreenUtils.SmallestCanvas });
        var content = new Node("Content", screen).Stretch();
        content.Add(new TransformBidiFlip());
        Put(content, screen.Destroy);
    }

    /// <param name="onGone">Called when it has slid away again.</param>
    public static void Put(Node parent, Action onGone)
    {
        // So wide that its words take two lines, and leave a level's bar free, which is right below.
        var toast = Toast.Put(parent, icon: "video", width: 400);
        toast.OnInit(new ToastControllerSettings(Title, Reason, Hide, overrideColors: false));
        toast.CloseButton.Clicked += ClickSound.Play;
        toast.OnSubscribe();
        toast.PlayShow(null, needAnimation: true);
        Tween.Call(Seconds, Hide, toast).InRealTime();

        void Hide()
        {
            toast.OnUnsubscribe();
            toast.PlayHide(onGone, needAnimation: true);
        }
    }
}
