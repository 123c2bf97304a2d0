using Twinsight.Game.Pictavo;

namespace Twinsight.Gallery;

/// <summary>The game of picture pieces with its first picture, playable.</summary>
internal static class PiecesPages
{
    [GalleryPage("pieces", Rest = 8)]
    public static void Build(Node page, PageSteps steps)
    {
        var view = Put(page);
        steps.Do("Use a hint", () =>
        {
            if (view.LevelPlay is { } play) new HintView(play, view.Deck, view.Hand).TryUseHint();
        });
    }

    [GalleryPage("pieces-won")]
    public static void BuildWon(Node page)
    {
        var game = Put(page, isDone: true);
        game.Node.Active = false;
        PutWindow(page, WinWindowPictavoController.Build).AttachPreview(game.Table, keys: 9);
    }

    [GalleryPage("pieces-loading")]
    public static void BuildLoading(Node page) => PutWindow(page, LoadingWindowViewController.Build);

    /// <param name="isDone">Whether the picture is complete; otherwise only a few pieces are placed.</param>
    private static GameWindowView Put(Node page, bool isDone = false)
    {
        // The shadows of pieces count as pieces here.
        const int begun = 5;
        var view = PutWindow(page, GameWindowView.Build);
        view.SetBannerPanelState(false);
        var picture = DemoPuzzle.Build();
        var pieces = picture.AllBelow<PieceInfo>(inactive: true).Select(static piece => piece.Id);
        var saved = new LevelModelData(new LevelDataModel { MatchedPiecesIds = [.. isDone ? pieces : pieces.Take(begun)] }, indexInScroll: 1, saves: null);
        var play = view.Play(picture, saved);
        view.Start(play, () => play.LevelData.Groups.SelectMany(static group => group.DraggablePieces));
        view.Hint.SetState(HintButtonState.Count, 2);
        page.Add(new FastForward());
        return view;
    }

    /// <summary>Speeds up the clock until the opening animation of the picture and its pieces is over.</summary>
    private sealed class FastForward : Component
    {
        private const double GameSeconds = 7;

        private double _end;

        protected override void OnStart() => (_end, App.Current.Clock.Scale) = (App.Current.Clock.Now + GameSeconds, 20);

        protected override void OnUpdate()
        {
            if (App.Current.Clock.Now > _end) Remove();
        }

        protected override void OnDestroy() => App.Current.Clock.Scale = 1;
    }
}
