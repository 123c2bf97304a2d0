using Twinsight.Game;
using Twinsight.Game.Pictavo;
using Twinsight.LiveOps;

namespace Twinsight.Bench.Soak;

/// <summary>A place on the screen that reacts to a click.</summary>
internal sealed record ClickTarget(Node Node, Vector2 Point);

/// <summary>Finds what the player can use on the current screen.</summary>
internal static class ClickTargets
{
    /// <summary>Whether a page or ad of the device, or the offer of an errand, covers the game.</summary>
    public static bool IsGameCovered => PlayerPanels.IsAnyOpen || App.Current.Find<RewardedPopupVc>() != null;

    /// <summary>The id of the event's window on top of the game's own windows; null if there is none.</summary>
    public static string? EventScreen => ProjectContext.GetInstance<LiveOpsController>()?.TopWindow?.ScreenId;

    /// <summary>Whether the game's top window is a menu. A page of the device or an event's popup may still cover it.</summary>
    public static bool IsMenuOnTop => QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase;

    /// <summary>Whether the player sees the menu, and no level is about to open.</summary>
    public static bool IsInMenu => QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase { IsGameOpening: false } && !IsGameCovered && EventScreen == null;

    /// <summary>Returns the screen's main button; null if there is none.</summary>
    public static ClickTarget? FindMain() => Find().Find(static target => target.Node.Get<Control>() is { IsMain: true });

    public static ClickTarget? Find(string name) => Find().Find(target => target.Node.Name == name);

    /// <summary>Returns everything that can be pressed and is not covered, except for the pictures of a level.</summary>
    public static List<ClickTarget> Find()
    {
        var (app, targets) = (App.Current, new List<ClickTarget>());
        if (!app.Input.Enabled) return targets;
        app.Renderer.Gather(app.Root);
        foreach (var listener in app.Root.AllBelow<IClickListener>())
        {
            if (listener is not Component { IsActive: true } component || listener is Control { IsInteractable: false }) continue;
            var node = component.Node;
            if (node.Get<CameraView>() != null) continue;
            var point = node.ToScreen(node.Rect.Middle);
            if (HitTest.AtWithoutUpdate(app, point) is { } hit && hit.IsWithin(node)) targets.Add(new ClickTarget(node, point));
        }
        return targets;
    }

    /// <summary>Returns a piece in the deck that can be placed now; null if no picture in pieces is being played.</summary>
    public static DraggablePiece? FindPiece()
    {
        if (!App.Current.Input.Enabled || QuorUi.TopControllerScreenId != "game_screen_pictavo" || IsGameCovered) return null;
        return App.Current.Find<LevelPlay>() is { IsPending: false, CurrentGroup: { } group }
            ? group.DraggablePieces.Find(static piece => piece.State == PieceState.InDeck)
            : null;
    }

    /// <summary>Returns the number of differences that can be found now.</summary>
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
