namespace Twinsight.Slots;

/// <summary>A card beside or above the slot machine, with an icon, a label and a few words.</summary>
internal static class SideCard
{
    /// <param name="isTall">Whether the icon is above the words.</param>
    /// <returns>The column for the words.</returns>
    public static Node Put(Node card, string icon, Words label, bool isTall)
    {
        Cards.Card(card, isTall ? 24 : 20).Node.Stretch();
        var body = new Node("Body", card).Stretch(isTall ? 12 : 10, 0, isTall ? 12 : 8);
        if (isTall)
        {
            body.Add(new Column { Spacing = 8, Align = new Vector2(0.5f) });
            Labels.Line(body, TypeStyle.Small, label);
            Pictures.Icon(body, icon, 70);
            var below = PutWords(body, 0.5f);
            // A fixed height for one or two lines, so that the icons of both cards are aligned.
            below.Add(new LayoutItem { MinHeight = 50, PreferredHeight = 50 });
            return below;
        }
        body.Add(new Row { Spacing = 10, Align = new Vector2(0, 0.5f) });
        Pictures.Icon(body, icon, 46);
        var words = PutWords(body, 0);
        words.Add(new LayoutItem { FlexibleWidth = 1 });
        PutLine(words, TypeStyle.Caption, label);
        return words;
    }

    /// <summary>Adds a line that never extends beyond the card, however long it is.</summary>
    public static Text PutLine(Node words, TypeStyle style, Words text)
    {
        var line = Labels.Line(words, style, text);
        line.Node.Add(new LayoutItem { MinWidth = 0 });
        return line;
    }

    private static Node PutWords(Node body, float side)
    {
        var words = new Node("Words", body);
        words.Add(new Column { Spacing = 2, Align = new Vector2(side, 0.5f) });
        return words;
    }
}

/// <summary>Shows the leader of the tournament with the score.</summary>
public sealed class SlotsMachineLeaderView : Component
{
    private readonly Text _username, _score;

    private SlotsMachineLeaderView(Text username, Text score) => (_username, _score) = (username, score);

    internal static SlotsMachineLeaderView Put(Node card, bool isTall)
    {
        var words = SideCard.Put(card, SlotsPictures.NameOf(TrophyType.Gold), "um_slots_first_place", isTall);
        var name = SideCard.PutLine(words, isTall ? TypeStyle.H3 : TypeStyle.H3.WithSize(16), Words.Plain(""));
        var row = new Node("Score", words);
        row.Add(new Row { Spacing = 5, Align = new Vector2(0.5f) });
        Pictures.Icon(row, "gem", isTall ? 20 : 16);
        return card.Add(new SlotsMachineLeaderView(name, Labels.Line(row, (isTall ? TypeStyle.H3 : TypeStyle.Small).In(Tone.Ink2), Words.Plain(""))));
    }

    public void Configure(LeaderboardUserData row)
    {
        _username.SetText(PlayerEntryConfig.FormatName(row));
        _score.SetText(row.Score);
    }
}
