using Twinsight.Game;
using Twinsight.Game.UI;

namespace Twinsight.Bench.Soak;

/// <summary>Checks at random moments, also during animations, that a tap reaches what the player sees at that place.</summary>
internal sealed class TapCheck(GameStage stage, Random random)
{
    private const int ChecksPerStep = 3, TapsOnPicture = 4;
    private const float MinSeen = 0.5f;

    private static App App => App.Current;

    /// <summary>Runs the game for some seconds, and checks a few random frames.</summary>
    /// <exception cref="FaultException">A node receives taps that are meant for another one.</exception>
    public void StepSeconds(double seconds)
    {
        double end = App.Clock.RealNow + seconds;
        for (int i = 0; i < ChecksPerStep; i++)
        {
            stage.Game.StepSeconds(random.NextDouble() * Math.Max(0, end - App.Clock.RealNow));
            CheckFrame();
        }
        stage.Game.StepSeconds(Math.Max(0, end - App.Clock.RealNow));
    }

    private void CheckFrame()
    {
        if (!CanTap()) return;
        if (QuorUi.WindowsManager?.GetTop() is GameWindowController { IsSubscribed: true } level && ClickTargets.CountDifferences() > 0
            && ClickTargets.EventScreen == null)
            foreach (var print in level.GameImagesController.Prints) CheckPicture(print.Node.AllBelow<CameraView>()[0].Node);
        var places = new List<Vector2> { GetRandomPlace(App.Root) };
        foreach (var button in App.Root.AllBelow<Button>().FindAll(static button => button.IsInteractable))
        {
            var place = button.Node.ToScreen(button.Node.Rect.Middle);
            places.Add(place);
            // Windows that are opening or closing take no keys, and are covered on purpose.
            if (button.Node.GetAbove<FocusScope>() is { CanTakeFocus: true } && FindShield(button.Node, place) is { } shield)
                throw new FaultException($"'{shield.Path}' is invisible, but takes the taps on '{button.Node.Path}'.");
        }
        CheckFading(places);
    }

    private static bool CanTap()
    {
        if (App.Running is not { IsQuitting: false, Input.Enabled: true }) return false;
        App.Renderer.Gather(App.Root);
        return true;
    }

    /// <summary>Checks that taps on a level's picture reach it. Only the end of the opening animation and the signs of the tutorial may cover it.</summary>
    private void CheckPicture(Node picture)
    {
        // The picture is still hidden while the small one flies in from the menu.
        if (AlphaOf(picture) < 1) return;
        for (int i = 0; i < TapsOnPicture; i++)
            if (HitTest.AtWithoutUpdate(App, GetRandomPlace(picture)) is { } hit && !hit.IsWithin(picture) && hit.GetAbove<FirstLevelTransition>() == null
                && !hit.Path.Contains("/Sign/"))
                throw new FaultException($"'{hit.Path}' takes taps that are meant for a picture.");
    }

    /// <summary>
    /// Checks that a button that fades out takes no more taps, and that nothing that fades out covers another button. The dark layer behind a page is an
    /// exception: it blocks the game until that continues. What fades in may take taps already.
    /// </summary>
    private void CheckFading(List<Vector2> places)
    {
        var faint = places.ConvertAll(Tap).FindAll(static tap => tap.Alpha < MinSeen && tap.Hit?.Graphic is not PopupBackdrop);
        if (faint.Count == 0) return;
        // In the first frame of fading in, the opacity has not changed yet.
        stage.Game.Step(2);
        if (!CanTap()) return;
        foreach (var before in faint)
            if (Tap(before.Place) is { Hit: { } hit } now && hit == before.Hit && now.Alpha <= before.Alpha && IsPlaceOfButton(hit, before.Place))
                throw new FaultException($"'{hit.Path}' is fading out, but still takes taps.");

        static (Vector2 Place, Node? Hit, float Alpha) Tap(Vector2 place) =>
            HitTest.AtWithoutUpdate(App, place) is { } hit ? (place, hit, AlphaOf(hit)) : (place, null, 1);
    }

    /// <summary>Whether the node that takes the taps at a place belongs to a button or covers a visible one.</summary>
    private static bool IsPlaceOfButton(Node hit, Vector2 place) =>
        App.Renderer.Items.Reverse().SkipWhile(item => item.Graphic.Node != hit).Where(item => item.Graphic.CatchesInput)
            .Any(item => item.Graphic.Node is var node && node.Rect.Contains(node.FromScreen(place)) && App.Renderer.Shows(item, place)
                && node.GetAbove<Button>() is { IsInteractable: true });

    /// <summary>Returns the invisible node that takes the taps on a visible button; null if there is none.</summary>
    private static Node? FindShield(Node button, Vector2 place)
    {
        var hit = HitTest.AtWithoutUpdate(App, place);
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

    /// <summary>Returns the opacity that the parents' fading leaves of a node, from 0 to 1.</summary>
    private static float AlphaOf(Node node) => App.Renderer.Items.FirstOrDefault(item => item.Graphic.Node == node).Alpha;

    /// <summary>Returns a random place on a node, but not on its edge: because of rounding, that may lie outside.</summary>
    private Vector2 GetRandomPlace(Node node)
    {
        const float edge = 0.001f;
        var place = new Vector2(random.NextSingle(), random.NextSingle()) * (1 - 2 * edge) + new Vector2(edge);
        return node.ToScreen(node.Rect.Min + place * node.Size);
    }
}
