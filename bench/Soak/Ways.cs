using Twinsight.Game;
using Twinsight.Game.Pictavo;
using Twinsight.LiveOps;

namespace Twinsight.Bench.Soak;

/// <summary>A place on the screen that answers a click.</summary>
internal sealed record Way(Node Node, Vector2 Point);

/// <summary>Finds what a player could use on the screen as it is now.</summary>
internal static class Ways
{
    /// <summary>Whether a page of the device or the offer of a video lies over the game.</summary>
    public static bool IsGameCovered => PlayerPanels.IsAnyOpen || App.Current.Find<RewardedPopupVc>() != null;

    /// <summary>The window of an event that lies over the game's own ones; null when there is none.</summary>
    public static string? EventScreen => ProjectContext.GetInstance<LiveOpsController>()?.TopWindow?.ScreenId;

    /// <summary>Whether a menu is on top of the game's own windows; a page of the device or an event's popup may lie over it.</summary>
    public static bool IsMenuOnTop => QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase;

    /// <summary>Whether the player has the menu before him, and no level is on its way.</summary>
    public static bool IsInMenu => QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase { IsGameOpening: false } && !IsGameCovered && EventScreen == null;

    /// <summary>What the screen puts forward, if anything.</summary>
    public static Way? FindMain() => Find().Find(static way => way.Node.Get<Control>() is { IsMain: true });

    public static Way? Find(string name) => Find().Find(way => way.Node.Name == name);

    /// <summary>All that can be pressed and is not covered; a level's pictures are no such thing.</summary>
    public static List<Way> Find()
    {
        var (app, ways) = (App.Current, new List<Way>());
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
