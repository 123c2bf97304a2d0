using Twinsight.Game;
using Twinsight.Game.Pictavo;
using Twinsight.LiveOps;

namespace Twinsight.Bench.Soak;

/// <summary>A place on the screen that answers a click.</summary>
internal readonly record struct Way(Node Node, Vector2 Point);

/// <summary>Finds what a player could use on the screen as it is now.</summary>
internal static class Ways
{
    /// <summary>Whether a page of the device or the offer of a video lies over the game.</summary>
    public static bool IsGameCovered => PlayerPanels.IsAnyOpen || App.Current.Find<RewardedPopupVc>() != null;

    /// <summary>The window of an event that lies over the game's own ones; null when there is none.</summary>
    public static string? EventScreen => ProjectContext.GetInstance<LiveOpsController>()?.TopWindow?.ScreenId;

    /// <summary>All that can be pressed and is not covered; a level's pictures are no such thing.</summary>
    public static List<Way> Find(App app)
    {
        var ways = new List<Way>();
        if (!app.Input.Enabled) return ways;
        app.Renderer.Gather(app.Root);
        foreach (var listener in app.Root.AllBelow<IClickListener>())
        {
            if (listener is not Component { IsWorking: true } component || listener is Control { IsInteractable: false }) continue;
            var node = component.Node;
            if (node.Get<CameraView>() != null) continue;
            var point = node.ToScreen(node.Rect.Middle);
            if (HitTest.AtKnown(app, point) is { } hit && hit.IsWithin(node)) ways.Add(new Way(node, point));
        }
        return ways;
    }

    /// <summary>A piece in the deck whose turn it is; null when no picture is being put together.</summary>
    public static DraggablePiece? FindPiece()
    {
        if (!App.Current.Input.Enabled || QuorUi.TopControllerScreenId != "game_screen_pictavo" || IsGameCovered) return null;
        return App.Current.Find<LevelPlay>() is { IsPending: false, CurrentGroup: { } group }
            ? group.DraggablePieces.Find(static piece => piece.State == PieceState.InDeck)
            : null;
    }

    /// <summary>The differences that can be found now.</summary>
    public static int CountDifferences()
    {
        if (ProjectContext.GetInstance<GameController>() is not { ImageStatuses.Count: > 0 } level) return 0;
        if (!level.GameWindow.GameImagesController.IsInit || !App.Current.Input.Enabled || IsGameCovered) return 0;
        int count = 0;
        foreach (var image in level.SceneImages)
            if (image.Node.ActiveInTree && !level.ImageStatuses[image.Node.Name]) count++;
        return count;
    }
}
