namespace Twinsight.Game.Pictavo;

/// <summary>The pictures that the player has put together, one at a time, as large as they were on the table and as alive as at their win.</summary>
public sealed class FinishedPicturesWindow(FinishedPicturesView view) : AbstractWindowViewController
{
    private IReadOnlyList<Level> _pictures = [];
    private int _shown, _loads;

    public override string ScreenId => "FinishedPictures";

    public static FinishedPicturesWindow Build(Node window) => new(FinishedPicturesView.Put(window));

    // Not when a popup over it goes: that may have told why there is no picture, and would come again.
    protected override void Fill()
    {
        _pictures = ProjectContext.Require<PictavoProgressManager>().Finished;
        // The last one is what the player remembers.
        Show(_pictures.Count - 1);
    }

    protected override void OnSubscribe()
    {
        view.Previous.Subscribe(() => Show(_shown - 1));
        view.Next.Subscribe(() => Show(_shown + 1));
    }

    protected override void AfterHide()
    {
        if (!IsShown) view.Clear();
    }

    private void Show(int index)
    {
        if (_pictures.Count == 0) return;
        // After the last one comes the first.
        _shown = (index + _pictures.Count) % _pictures.Count;
        view.Say(_shown + 1, _pictures.Count);
        _ = Load(_pictures[_shown]);
    }

    private async Task Load(Level picture)
    {
        // Whoever comes back to a picture that is still on its way waits for it once.
        int load = ++_loads;
        view.Clear();
        try
        {
            var template = await ProjectContext.Require<ArtLevelLoader>().LoadLevel(picture);
            if (load == _loads && IsShown) view.Show(template.Create(Node));
        }
        catch (Exception e)
        {
            if (e is not DownloadException) Log.Error($"The picture '{picture.ContentUrl}' can't be shown again; its place stays empty.", e);
            // Pictures that are finished leave the disk, and are fetched again for this.
            var type = WebRequestErrorHandler.GetErrorType(e);
            if (load == _loads && IsShown)
                Alert.Show(type == WebRequestErrorType.DiskFull ? AlertMessageType.NoDiskSpace
                    : WebRequestErrorHandler.IsOffline(type) ? AlertMessageType.NoInternet
                    : AlertMessageType.SomethingWrong);
        }
    }
}

/// <summary>What a player sees of them.</summary>
public sealed class FinishedPicturesView : Component
{
    private const float Ratio = 5 / 7f, Beside = 28, Room = 0.92f;

    private readonly Node _body, _place;
    private readonly Text _count;
    private GameView? _table;
    private Node? _shown;
    private Vector2 _size;

    private FinishedPicturesView(Node body, Text count)
    {
        (_body, _count) = (body, count);
        _place = new Node("Place", body);
        (Previous, Next) = (Buttons.Round(body, "chevron-left"), Buttons.Round(body, "chevron-right"));
    }

    public SimpleButton Previous { get; }

    public SimpleButton Next { get; }

    public static FinishedPicturesView Put(Node window)
    {
        var screen = ScreenFrame.Put(window, "art_finished");
        return screen.Body.Add(new FinishedPicturesView(screen.Body, Labels.Line(screen.Right, TypeStyle.H3.In(Tone.Ink2), Words.Plain(""))));
    }

    /// <param name="number">Of the picture that is shown, from 1.</param>
    public void Say(int number, int count)
    {
        _count.Say(Words.Plain($"{Numbers.Text(number)}/{Numbers.Text(count)}"));
        Previous.Node.Active = Next.Node.Active = count > 1;
    }

    /// <summary>Lets a finished picture come alive.</summary>
    /// <param name="picture">With all its pieces.</param>
    public void Show(Node picture)
    {
        Clear();
        var saved = new LevelDataModel();
        var table = _table = GameView.Put();
        var play = LevelPlay.Put(table, picture, new LevelModelData(saved, indexInScroll: 1, saves: null));
        saved.MatchedPiecesIds = [.. play.LevelData.Groups.SelectMany(static group => group.DraggablePieces).Select(static piece => piece.Id)];
        _shown = table.ShowIn(_body);
        // The buttons stay in front.
        _shown.ToBack();
        _size = play.LevelData.Size;
        table.Fit(_size, _body.Size, bar: 0);
        play.Begin();
        play.Celebrated += play.Calm;
    }

    public void Clear()
    {
        _shown?.Destroy();
        _table?.Node.Destroy();
        (_shown, _table) = (null, null);
    }

    protected override void OnResize()
    {
        float edge = Measures.Of(24, phone: 16), button = Next.Node.Width, below = Measures.Of(32, phone: 24);
        // It swells a little when it comes alive.
        float high = Math.Min(Node.Height - below, (Node.Width - 2 * edge) / Ratio) * Room, wide = high * Ratio, left = (Node.Width - wide) / 2;
        _place.At(left, (Node.Height - below - high) / 2, wide, high);
        // Where there is no room beside the picture they lie on its edges.
        float side = Math.Max(edge, left - Beside - button), middle = (Node.Height - below - button) / 2;
        Previous.At(side, middle);
        Next.At(Node.Width - side - button, middle);
        _table?.Fit(_size, _body.Size, bar: 0);
    }

    // Only when a frame was laid out is it known where the table is seen.
    protected override void OnLateUpdate() => _table?.AttachLevelToRectNode(_place, 0);

    protected override void OnDestroy() => Clear();
}
