namespace Twinsight.LiveOps;

/// <summary>Controls a map: its scrolling, and the animations when a level or a stage is completed.</summary>
public sealed class MapController : Component
{
    private const float ScrollSeconds = 0.3f, BridgeSeconds = 1.5f;

    // The position of the player's level in the view, relative to its height from the top.
    private const float LevelPlace = 0.66f;

    private readonly ScrollArea _area;
    private readonly Node _sky;
    private MapElements? _map;
    private MapVisualSettings _look = new();
    private Tween? _scrolling;
    // Returns the scroll distance to the level or bridge that was shown last, which depends on the window's size; null once the player has scrolled.
    private Func<float>? _getScrollTarget;
    private MapSnow? _snow;
    private MapWalker? _walker;
    private Vector2 _view;
    private float _scrollPosition = 1;

    private MapController(Node sky, ScrollArea area)
    {
        (_sky, _area) = (sky, area);
        area.Moved += OnScrolled;
    }

    public IReadOnlyList<MapStageBridge> Bridges => Map.Bridges;

    /// <summary>The layer above the whole map, for elements that point to a level. It scrolls with the map.</summary>
    public Node OverlayLayer => Map.OverlayLayer;

    private MapElements Map => _map ?? throw new InvalidOperationException("The map has not been created yet.");

    private bool CanScroll => _area.Range.Y > 0;

    // The height that the title covers.
    private static float TitleHeight => Measures.Of(88, phone: 60);

    public static MapController Put(Node window)
    {
        var node = new Node("Map", window).Stretch();
        return node.Add(new MapController(new Node("Sky", node).Stretch(), new Node("Area", node).Stretch().Add(new ScrollArea { Ends = ScrollEnds.Clamped })));
    }

    /// <summary>Builds a new map with the first level unlocked.</summary>
    /// <param name="onCellClick">Called with the index of the level that the player presses.</param>
    public void CreateMap(MapBuildSettings settings, MapVisualSettings look, Action<int> onCellClick)
    {
        Clear();
        _look = look;
        if (look.MapType == MapType.WithBackObjects)
            new Node("Gradient", _sky).Stretch().Add(new MapSky(look.GradientBottom, look.GradientBottom, hasLight: false));
        else
        {
            new Node("Picture", _sky).Stretch().Add(new Image(look.SingleBack) { Fit = PictureFit.Cover });
            new Node("Colour", _sky).Stretch().Add(new PlainColor { Color = look.BackColor });
        }
        _map = LiveOpsMapBuilder.Build(_area.Content, settings, look, onCellClick);
        _walker = look.Walker == null ? null : MapWalker.Put(_map.Levels[0].Node, look.Walker);
        if (look.SnowColor.Alpha > 0) _snow = MapSnow.Put(_map.SnowLayer, look.SnowColor);
        OnResize();
    }

    /// <inheritdoc cref="MapLevel.SetState"/>
    public void SetLevelState(int index, MapLevelStateType state, bool isAnimated = false, Action? onAnimationDone = null)
    {
        Map.Levels[index].SetState(state, isAnimated, onAnimationDone);
        // When all levels are completed, the walker stands on the last one.
        if (state is MapLevelStateType.Current or MapLevelStateType.Done)
            _walker?.GoTo(Map.Levels[index].Node, isAnimated && state == MapLevelStateType.Current);
    }

    /// <summary>Lets the walker hop to a level from the previous one.</summary>
    public void HopToLevel(int index)
    {
        if (index > 0) _walker?.HopAfterPause(Map.Levels[index - 1].Node, Map.Levels[index].Node);
    }

    public void SetLevelProgress(int index, float progress) => Map.Levels[index].SetProgress(progress);

    /// <summary>Returns the node of a level, for elements that point to it.</summary>
    public Node GetLevelNode(int index) => Map.Levels[index].Node;

    /// <summary>Returns the cost of covering a part of <see cref="OverlayLayer"/>: highest for the walker and for levels that are not completed.</summary>
    public float GetCoverCost(Box part)
    {
        const float Stone = 100, DoneStone = 2, End = 4, EndHalf = 60;
        var stone = new Vector2(MapLevel.Size);
        // A preview outside the view is useless, so that part has a high cost too.
        float above = Map.OverlayLayer.Rect.Top - _area.Scrolled.Y, seen = Shared(
            part, new Box(part.Left, above - Node.Height, part.Width, Node.Height - TitleHeight));
        float hidden = Stone * (part.Width * part.Height - seen);
        foreach (var level in Map.Levels)
            hidden += (level.State == MapLevelStateType.Done ? DoneStone : Stone) * Shared(part, new Box(level.Node.LocalPosition - stone / 2, stone));
        foreach (var (top, bottom) in Map.Signs) hidden += End * Shared(part, new Box(-EndHalf, Map.OverlayLayer.Rect.Top - bottom, 2 * EndHalf, bottom - top));
        if (_walker != null) hidden += Stone * Shared(part, _walker.CoveredArea);
        foreach (var thing in Map.Things) hidden += thing.CoverCost * Shared(part, new Box(thing.Node.LocalPosition + thing.Node.Rect.Min, thing.Node.Size));
        return hidden;

        static float Shared(Box a, Box b) =>
            Math.Max(0, Math.Min(a.Right, b.Right) - Math.Max(a.Left, b.Left)) * Math.Max(0, Math.Min(a.Top, b.Top) - Math.Max(a.Bottom, b.Bottom));
    }

    /// <summary>Scrolls to a level so that the next levels are visible, but not beyond its stage and the bridges at both ends.</summary>
    public void GoToLevel(int index, int stage, bool isAnimated = false, Action? onDone = null)
    {
        if (isAnimated) Animate(Goal, ScrollSeconds, Easing.OutQuad, onDone);
        else
        {
            ScrollTo(Goal);
            onDone?.Invoke();
        }

        float Goal() => GetScrollToLevel(index, stage);
    }

    /// <summary>Scrolls to a stage, with the bridge to the next one at the top of the view.</summary>
    public void GoToBridge(int index) => ScrollTo(() => GetScrollToBridge(index));

    /// <summary>Plays the unlock animation of a bridge, then scrolls on until the bridge leaves the view.</summary>
    public void RunUnlockAnimation(int bridge, Action onDone)
    {
        _area.Enabled = false;
        var target = Map.Bridges[bridge];
        target.Unlock(isAnimated: true, () => Animate(() => target.Bottom - Node.Height, BridgeSeconds, Easing.InOutCubic, () =>
        {
            _area.Enabled = true;
            onDone();
        }));
    }

    protected override void OnResize()
    {
        if (_map == null) return;
        foreach (var thing in _map.Scenery) thing.AdaptToWidth(Node.Width);
        foreach (var thing in _map.Things) thing.AdaptToWidth(Node.Width);
        _view = Node.Size;
        if (_getScrollTarget != null)
        {
            ScrollTo(_getScrollTarget);
            return;
        }
        _area.Position = new Vector2(0, _scrollPosition);
        UpdateVisibleParts(animated: false);
    }

    private float GetScrollToLevel(int index, int stage)
    {
        float view = Node.Height, level = -Map.Levels[index].Node.Offset.Y, wanted = level - view * LevelPlace;
        if (stage > 0) wanted = Math.Min(wanted, Map.Bridges[stage - 1].Bottom - view);
        if (stage < Map.Bridges.Count) wanted = Math.Max(wanted, GetScrollToBridge(stage));
        wanted = Math.Min(wanted, _area.Range.Y);
        // If the title would cut off the sign of the next stage, scroll further so that the whole sign is visible.
        var (top, bottom) = Map.Signs[stage];
        if (IsCut(wanted) && level + MapLevel.CurrentLevelRadius <= top - TitleHeight + view) wanted = top - TitleHeight;
        // Leave room for the preview, which may be below the level.
        float room = level + LiveOpsLevelPreviewController.FarEdgeDistance - view;
        if (room > wanted && IsCut(room)) room = bottom + 1;
        if (room > wanted && room <= _area.Range.Y) wanted = room;
        return wanted;

        bool IsCut(float y) => y > top - TitleHeight && y < bottom;
    }

    private float GetScrollToBridge(int index) => Map.Bridges[index].Top - _look.BridgeVerticalOffset - TitleHeight;

    private void ScrollTo(Func<float> goal)
    {
        _scrolling?.Stop();
        _area.Scrolled = new Vector2(0, Math.Clamp(goal(), 0, _area.Range.Y));
        (_scrollPosition, _getScrollTarget) = (_area.Position.Y, goal);
        UpdateVisibleParts(animated: false);
    }

    private void Animate(Func<float> goal, float seconds, Func<float, float> ease, Action? onDone)
    {
        _scrolling?.Stop();
        // A resize returns to the last goal, which would stop this animation.
        _getScrollTarget = null;
        float from = _area.Scrolled.Y;
        // The new goal is computed in each frame, because it depends on the window's size.
        _scrolling = Tween.Value(0, 1, seconds, part => _area.Scrolled = new Vector2(0, float.Lerp(from, Math.Clamp(goal(), 0, _area.Range.Y), part)), this)
            .Ease(ease).InRealTime().OnEnd(() =>
            {
                _getScrollTarget = goal;
                onDone?.Invoke();
            });
    }

    private void OnScrolled()
    {
        // A resize scrolls the map too, and must not change the saved position.
        if (_view == Node.Size) (_scrollPosition, _getScrollTarget) = (_area.Position.Y, null);
        UpdateVisibleParts(animated: true);
    }

    private void UpdateVisibleParts(bool animated)
    {
        _snow?.Node.Inset(Edge.Top, _area.Scrolled.Y, Node.Height);
        foreach (var bridge in _map?.Bridges ?? []) bridge.UpdateClouds(_area.Scrolled.Y, Node.Height, CanScroll, animated);
    }

    private void Clear()
    {
        _scrolling?.Stop();
        _area.Enabled = true;
        foreach (var old in (Node[])[.. _sky.Children, .. _area.Content.Children]) old.DestroyNow();
        (_map, _snow, _walker, _getScrollTarget) = (null, null, null, null);
    }
}
