namespace Twinsight.Awards;

/// <summary>A cell that shows one award, with a placeholder until the award's picture is loaded.</summary>
internal abstract class AwardsCellAbstract(AwardsManager awards, Node content, SkeletonsCellController skeleton) : Component
{
    private Texture? _sprite;
    // The number of the latest request. A picture from an earlier request belongs to another award.
    private int _requestNumber;
    private bool _isRequested;

    public AwardMeta? AwardMeta { get; private set; }

    public StubCellState State => skeleton.State;

    protected AwardsManager Manager => awards;

    /// <summary>The element that shows the picture; <see cref="Fill"/> may set another one.</summary>
    protected Image? Icon { get; set; }

    /// <summary>Shows an award; null hides the cell.</summary>
    public void SetData(AwardMeta? award)
    {
        Clear();
        Node.Active = award != null;
        if (award == null) return;
        AwardMeta = award;
        Fill(award);
        awards.AwardLoaded += OnAwardUpdated;
        awards.AwardResourceIdUpdated += OnResourceChanged;
        RequestSprite();
    }

    /// <summary>Shows the award's texts and everything else that doesn't depend on the picture.</summary>
    protected abstract void Fill(AwardMeta award);

    protected override void OnDestroy() => Clear();

    private void Clear()
    {
        if (AwardMeta == null) return;
        awards.AwardLoaded -= OnAwardUpdated;
        awards.AwardResourceIdUpdated -= OnResourceChanged;
        ReleaseGraphic();
        (AwardMeta, _isRequested) = (null, false);
        _requestNumber++;
    }

    private void RequestSprite()
    {
        if (AwardMeta is not { } award) return;
        int request = ++_requestNumber;
        _isRequested = true;
        if (_sprite == null) Show(StubCellState.Loading);
        awards.GetAwardSpriteAsync(award, (asked, sprite) =>
        {
            if (request == _requestNumber) SetSprite(sprite);
            else awards.ReleaseAwardSprite(asked, sprite);
        });
    }

    private void SetSprite(Texture? sprite)
    {
        _isRequested = false;
        ReleaseGraphic();
        _sprite = sprite;
        Icon?.Picture = sprite;
        Show(sprite == null ? StubCellState.NoWifi : StubCellState.Off);
    }

    private void Show(StubCellState state)
    {
        content.Active = state == StubCellState.Off;
        skeleton.State = state;
    }

    private void ReleaseGraphic()
    {
        if (_sprite == null || AwardMeta == null) return;
        Icon?.Picture = null;
        awards.ReleaseAwardSprite(AwardMeta, _sprite);
        _sprite = null;
    }

    private void OnAwardUpdated(string id)
    {
        if (id == AwardMeta?.id && !_isRequested) RequestSprite();
    }

    private void OnResourceChanged(string id, string resource)
    {
        if (id == AwardMeta?.id) RequestSprite();
    }
}
