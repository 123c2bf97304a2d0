namespace Twinsight.Game;

/// <summary>Says in the menu's bar how many coins the player has, or which stage is in view when its own header is not.</summary>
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

    /// <param name="hasCoins">Off where coins are not used.</param>
    public static TopPanel Put(MainMenuFrame frame, bool hasCoins)
    {
        // On a phone it stands between two round buttons; without the right one it takes that one's place.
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
        // A number that is seen rolls.
        if (_isForward) _coins?.Value = coins;
        else _coins?.Show(coins);
    }

    /// <param name="stage">Null for the coins.</param>
    public void Show(RowDataStage? stage)
    {
        if (stage == _shown) return;
        bool isSameKind = stage != null && _shown != null;
        _shown = stage;
        App.Current.Tweens.Stop(_group);
        if (isSameKind)
        {
            Fill();
            // Who scrolls fast comes to the next stage before the first one is there.
            _group.AlphaTo(1, FadeSeconds);
        }
        else
        {
            _group.AlphaTo(0, FadeSeconds).OnEnd(() =>
            {
                Fill();
                _group.AlphaTo(1, FadeSeconds);
            });
        }
    }

    /// <summary>Shows the coins over a popup in which they can be spent.</summary>
    public void MoveForward()
    {
        _isForward = true;
        App.Current.Tweens.Stop(_group);
        _group.Alpha = 1;
        Node.Order = 99;
        Fill();
    }

    public void MoveBackward()
    {
        _isForward = false;
        Node.Order = null;
        Fill();
    }

    private void Fill()
    {
        bool isStage = _shown != null && !_isForward;
        _stageCard.Active = isStage;
        _coins?.Node.Active = !isStage;
        if (_shown != null) _stage.Say(Words.With("game_stage", _shown.Number));
    }
}
