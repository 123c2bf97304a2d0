namespace Twinsight.Game;

/// <summary>Shows the player's coins in the menu's bar, or the current stage while the stage's own header is out of view.</summary>
public sealed class TopPanel : Component
{
    private const float FadeSeconds = 0.25f, Height = 40;

    private readonly Counter? _coins;
    private readonly Group _group;
    private readonly Text _stage;
    private readonly Node _stageCard;
    private bool _isForward;
    private RowDataStage? _shown;

    private TopPanel(Group group, Counter? coins, Node stageCard, Text stage) => (_group, _coins, _stageCard, _stage) = (group, coins, stageCard, stage);

    /// <param name="hasCoins">Whether the game uses coins.</param>
    public static TopPanel Put(MainMenuFrame frame, bool hasCoins)
    {
        // On phones the panel is between two round buttons. Without the right one, the panel takes its place.
        bool isBetween = Measures.IsPhone && frame.Awards != null;
        var panel = Put(isBetween ? frame.Screen.Bar : frame.Screen.Right, hasCoins);
        if (!isBetween) panel.Node.ToBack();
        return panel;
    }

    private static TopPanel Put(Node parent, bool hasCoins)
    {
        var node = new Node("Panel", parent).AsRow(gap: 0);
        var coins = hasCoins ? Counter.Put(node, "coin", 0) : null;
        var card = Cards.Card(node, Plate.Pill).Node;
        card.Add(new LayoutItem { MinHeight = Height, PreferredHeight = Height });
        card.Add(new Row { Padding = new Padding(18, 0), Align = new Vector2(0.5f) });
        card.FitContent();
        card.Active = false;
        return node.Add(new TopPanel(node.Add(new Group()), coins, card, Labels.Line(card, TypeStyle.H3.In(Tone.Ink2), Words.Plain(""))));
    }

    public void SetCount(int coins)
    {
        // If the player can see the number, it counts up to the new value.
        if (_isForward) _coins?.Value = coins;
        else _coins?.Show(coins);
    }

    /// <param name="stage">The stage to show; null for the coins.</param>
    public void Show(RowDataStage? stage)
    {
        if (stage == _shown) return;
        bool isSameKind = stage != null && _shown != null;
        _shown = stage;
        App.Current.Tweens.Stop(_group);
        if (isSameKind)
        {
            UpdateContent();
            // When the player scrolls fast, the next stage comes before the panel has faded in.
            _group.AlphaTo(1, FadeSeconds);
        }
        else
        {
            _group.AlphaTo(0, FadeSeconds).OnEnd(() =>
            {
                UpdateContent();
                _group.AlphaTo(1, FadeSeconds);
            });
        }
    }

    /// <summary>Shows the coins in front of a popup in which they can be spent.</summary>
    public void MoveForward()
    {
        _isForward = true;
        App.Current.Tweens.Stop(_group);
        _group.Alpha = 1;
        Node.Order = 99;
        UpdateContent();
    }

    public void MoveBackward()
    {
        _isForward = false;
        Node.Order = null;
        UpdateContent();
    }

    private void UpdateContent()
    {
        bool isStage = _shown != null && !_isForward;
        _stageCard.Active = isStage;
        _coins?.Node.Active = !isStage;
        if (_shown != null) _stage.SetText(Words.Format("game_stage", _shown.Number));
    }
}
