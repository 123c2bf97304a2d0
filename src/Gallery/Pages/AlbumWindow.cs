/*
 * Fills a grid with 200 made-up levels: won ones first, then the current one, then locked ones.
 * Build sets up the frame and grid, Refresh fills the cells, and OnSubscribe opens the popup.
 */
namespace Twinsight.Gallery;

/// <summary>An album of two hundred pictures; those of won levels open a popup.</summary>
internal sealed class AlbumWindow(CellGrid<LevelCell> grid) : AbstractWindowViewController
{
    private const int Won = 12;

    public override string ScreenId => "album";

    public CellGrid<LevelCell> Grid => grid;

    public static AlbumWindow Build(Node window)
    {
        var screen = ScreenFrame.Put(window, "album_title");
        Counter.Put(screen.Right, "coin", DemoCoins.Owned);
        return new AlbumWindow(screen.PutGrid(cell => LevelCell.Put(cell)));
    }

    /// <summary>
    /// Indices start at 0 and shown numbers at 1: index 11 is number 12, the last won, and index 12
    /// is number 13, the current one, which has its coloured picture but opens nothing.
    /// </summary>
    protected override void Refresh() => grid.Show(200, (cell, index) =>
    {
        (cell.Picture, cell.Number) = (index <= Won ? PictureOf(index) : DemoLevels.GetLockedPreview(index), index + 1);
        if (index < Won) cell.ShowCompleted("token-gold");
        else if (index == Won) cell.ShowCurrent(62);
        else cell.ShowLocked();
    });

    protected override void OnSubscribe() => grid.Subscribe(index =>
    {
        if (index < Won) _manager.Open<PicturePopup, Picture>(PictureOf(index));
    });

    private static Picture PictureOf(int index) => DemoLevels.ColoredPreviews[index % DemoLevels.ColoredPreviews.Count];
}
