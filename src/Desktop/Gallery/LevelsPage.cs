/*
 * Shows one level at a time as pictures, with its name, its hour and a lamp button that marks the
 * differences. OnCreate places the views and chooses the first level; later choices come from the
 * strip and run through the same Choose. ShowIfBuilt is reached both from Choose and from the
 * BuildFinished event, so a level appears whether it was built earlier or only after it was
 * chosen. The field `_level` decides which of these late results still count.
 */
using Twinsight.Workshop.Levels;
using static Twinsight.Gallery.PageHelpers;

namespace Twinsight.Desktop;

/// <summary>Shows any level as the player sees it. The lamp button marks the differences.</summary>
internal sealed class LevelsPage : Component
{
    private readonly ShippedLevels _levels = ShippedLevels.Open();
    private Text? _hour, _name;
    private LevelPicturesView? _prints;
    private HintButtonView? _hint;
    private LevelStrip? _strip;
    private LevelSource? _level;

    [GalleryPage("levels", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page.Add(new LevelsPage());
    }

    protected override void OnCreate()
    {
        bool isColumn = Node.Height > Node.Width;
        float top = Measures.Of(76, phone: 60), gap = Measures.Of(20, phone: 8), lamp = Measures.Of(92, phone: 54);
        float cells = Measures.Of(100, phone: 56), bottom = Measures.Of(32, phone: 20);
        // With the larger measures, a height of 768 leaves 768 - 76 - 92 - 100 - 32 - 60 = 408 for
        // the pictures. In a column, two pictures and the gap share this.
        float room = Node.Height - top - lamp - cells - bottom - Measures.Of(60, phone: 36);
        float width = isColumn
            ? Math.Min(Node.Width - Measures.Of(48, phone: 32), LevelPicturesView.WidthOf((room - gap) / 2))
            : Math.Min(Math.Min((Node.Width - 68) / 2, 654), LevelPicturesView.WidthOf(room));

        _hour = Labels.Small(Node, Words.Plain("")).AtMiddle(Measures.Of(18, phone: 8));
        _name = Labels.H2(Node, Words.Plain("")).AtMiddle(Measures.Of(38, phone: 25));
        _prints = LevelPicturesView.Put(Node, width, gap, isColumn);
        float height = _prints.Node.Height, free = Node.Height - top - height - lamp - cells - bottom;
        // A quarter of the free height goes above the pictures and three eighths, at most 40,
        // between them and the lamp: 100 free gives 25 and 37.5.
        _prints.AtMiddle(top + free / 4);
        _hint = HintButtonView.Put(Node).AtMiddle(top + free / 4 + height + Math.Min(40, free * 0.375f));
        _hint.Button.Subscribe(ToggleMarks);
        _strip = LevelStrip.Put(Node, _levels, cells, bottom, Choose);
        _levels.BuildFinished += ShowIfBuilt;
        // Must come last, because Choose silently skips views that don't exist yet.
        if (_levels.Levels.Count > 0) Choose(_levels.Levels[0]);
    }

    /// <summary>
    /// The levels outlive this page, so they would go on calling it.
    /// </summary>
    protected override void OnDestroy() => _levels.BuildFinished -= ShowIfBuilt;

    private void Choose(LevelSource level)
    {
        if (_level == level) return;
        _level = level;
        // The name is that of the folder which holds the level's file.
        string name = Path.GetFileName(Path.GetDirectoryName(level.File)) ?? "";
        _name?.SetText(Words.Plain(Capitalize(name)));
        _hour?.SetText(Words.Plain(Capitalize(level.Hour)));
        _strip?.Choose(level);
        // Keep showing the last level until the next one is read, unless that has to be built first.
        if (!_levels.Has(level, out _)) Show(null);
        ShowIfBuilt(level);
    }

    private void ShowIfBuilt(LevelSource level)
    {
        if (level != _level || !_levels.Has(level, out var preview)) return;
        // A built level without a preview has failed, so nothing more is coming.
        if (preview == null) Show(null, isComing: false);
        else _levels.Read(level, pictures =>
        {
            // Another level may have been chosen, or the page closed, during the read. Pictures
            // that are not shown have no other owner, so dispose them here.
            if (level == _level && !IsDestroyed) Show(pictures);
            else pictures.Dispose();
        });
    }

    private void Show(LevelPictures? pictures, bool isComing = true)
    {
        _prints?.Show(pictures, isComing);
        UpdateHintCount();
    }

    private void ToggleMarks()
    {
        _prints?.ShowMarks(!_prints.IsMarked);
        UpdateHintCount();
    }

    private void UpdateHintCount() => _hint?.SetState(HintButtonState.Count, _prints is { IsMarked: false } prints ? prints.Differences : 0);

    private static string Capitalize(string word) => word.Length == 0 ? "" : char.ToUpperInvariant(word[0]) + word[1..];
}
