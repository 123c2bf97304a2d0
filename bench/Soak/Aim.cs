using Twinsight.Game;
using Twinsight.Game.UI;

namespace Twinsight.Bench.Soak;

/// <summary>Looks at any moment, also within an animation, whether a tap goes to what the player sees there.</summary>
internal sealed class Aim(GameStage stage, Random random)
{
    private const int Looks = 3, TapsOnPicture = 4;
    private const float LeastSeen = 0.5f;

    private static App App => App.Current;

    /// <summary>Lets time pass, and looks in some of its frames.</summary>
    /// <exception cref="FaultException">Something takes taps that are meant for something else.</exception>
    public void StepSeconds(double seconds)
    {
        double end = App.Clock.RealNow + seconds;
        for (int i = 0; i < Looks; i++)
        {
            stage.Game.StepSeconds(random.NextDouble() * Math.Max(0, end - App.Clock.RealNow));
            Look();
        }
        stage.Game.StepSeconds(Math.Max(0, end - App.Clock.RealNow));
    }

    private void Look()
    {
        if (!CanTap()) return;
        if (QuorUi.WindowsManager?.GetTop() is GameWindowController { IsSubscribed: true } level && Ways.CountDifferences() > 0 && Ways.EventScreen == null)
            foreach (var print in level.GameImagesController.Prints) CheckPicture(print.Node.AllBelow<CameraView>()[0].Node);
        var places = new List<Vector2> { AnyPlace(App.Root) };
        foreach (var button in App.Root.AllBelow<Button>().FindAll(static button => button.IsInteractable))
        {
            var place = button.Node.ToScreen(button.Node.Rect.Middle);
            places.Add(place);
            // While a window comes or goes, it is covered on purpose.
            if (button.Node.GetAbove<FocusPlace>() is { TakesKeys: true } && FindShield(button.Node, place) is { } shield)
                throw new FaultException($"'{shield.Path}' can't be seen, and takes the taps on '{button.Node.Path}'.");
        }
        CheckFading(places);
    }

    private static bool CanTap()
    {
        if (App.Running is not { IsQuitting: false, Input.Enabled: true }) return false;
        App.Renderer.Gather(App.Root);
        return true;
    }

    /// <summary>Over a level's picture lie only the end of the program's opening, and the signs of the first level, which are there to be tried.</summary>
    private void CheckPicture(Node picture)
    {
        // One from the menu flies to its place first.
        if (AlphaOf(picture) < 1) return;
        for (int i = 0; i < TapsOnPicture; i++)
            if (HitTest.AtKnown(App, AnyPlace(picture)) is { } hit && !hit.IsWithin(picture) && hit.GetAbove<Opening>() == null && !hit.Path.Contains("/Sign/"))
                throw new FaultException($"'{hit.Path}' takes taps that are meant for a picture.");
    }

    /// <summary>
    /// A button that fades away can't be pressed any more, and what fades away lies over no other, except for the dusk of a page, which keeps
    /// taps from the game until that goes on. What comes may take them: it is there before the finger is.
    /// </summary>
    private void CheckFading(List<Vector2> places)
    {
        var faint = places.ConvertAll(Tap).FindAll(static tap => tap.Alpha < LeastSeen && tap.Hit?.Graphic is not Veil);
        if (faint.Count == 0) return;
        stage.Game.Step();
        if (!CanTap()) return;
        foreach (var before in faint)
            if (Tap(before.Place) is { Hit: { } hit } now && hit == before.Hit && now.Alpha <= before.Alpha && IsPlaceOfButton(hit, before.Place))
                throw new FaultException($"'{hit.Path}' fades away, and still takes taps.");

        static (Vector2 Place, Node? Hit, float Alpha) Tap(Vector2 place) =>
            HitTest.AtKnown(App, place) is { } hit ? (place, hit, AlphaOf(hit)) : (place, null, 1);
    }

    /// <summary>Whether what takes the taps at a place belongs to a button, or lies over one that is seen.</summary>
    private static bool IsPlaceOfButton(Node hit, Vector2 place) =>
        App.Renderer.Items.Reverse().SkipWhile(item => item.Graphic.Node != hit).Where(item => item.Graphic.CatchesInput)
            .Any(item => item.Graphic.Node is var node && node.Rect.Contains(node.FromScreen(place)) && App.Renderer.Shows(item, place)
                && node.GetAbove<Button>() is { IsInteractable: true });

    /// <summary>What takes the taps on a button that is seen, and is not seen itself; null when nothing does.</summary>
    private static Node? FindShield(Node button, Vector2 place)
    {
        var hit = HitTest.AtKnown(App, place);
        if (hit == null || hit.IsWithin(button)) return null;
        bool isOver = false;
        foreach (var item in App.Renderer.Items.Reverse())
        {
            var (graphic, node) = (item.Graphic, item.Graphic.Node);
            isOver |= node == hit;
            bool isSeen = graphic is not InputCatcher && graphic.Color.Alpha > 0 && graphic.Shade.Alpha > 0;
            if (isSeen && node.Rect.Contains(node.FromScreen(place)) && App.Renderer.Shows(item, place)) return isOver && node.IsWithin(button) ? hit : null;
        }
        return null;
    }

    /// <summary>What the groups above leave of a node, from 0 to 1.</summary>
    private static float AlphaOf(Node node) => App.Renderer.Items.FirstOrDefault(item => item.Graphic.Node == node).Alpha;

    private Vector2 AnyPlace(Node node) => node.ToScreen(node.Rect.Min + new Vector2(random.NextSingle(), random.NextSingle()) * node.Size);
}
