/*
 * Builds the card for one privacy or support page inside a given node and wires its buttons to the
 * caller's callbacks. Cards pass through Put, which destroys the card before it, so a follow-up
 * question or a confirmation takes the place of the page that led to it. Build returns nothing:
 * the rest of the flow runs in button handlers that hold on to the parent node and the two
 * callbacks. The class keeps no state of its own and leaves acting on a choice, and removing the
 * page, to those callbacks.
 */
namespace Twinsight.Framework.UI.Panels;

/// <summary>The pages about privacy and support, which are opened by the device's modules.</summary>
public static class DevicePage
{
    /// <summary>Shows a page in the middle of a node. Calls back for the player's choices, and when the page should be closed.</summary>
    /// <param name="hasCoins">Whether the game uses coins; only then the help mentions them.</param>
    public static void Build(Node parent, PanelPage page, Action<PanelChoice> choose, Action close, bool hasCoins = true)
    {
        switch (page)
        {
            case PanelPage.Terms:
                var terms = PutLongText(parent, new Medallion("document", Tone.TealSoft, Tone.TealText), PanelTexts.TermsTitle, PanelTexts.TermsText);
                Buttons.Primary(terms.Buttons, CommonTexts.Close).Subscribe(close);
                break;
            case PanelPage.PrivacyPolicy:
                var policy = PutLongText(parent, new Medallion("shield"), PanelTexts.PolicyTitle, PanelTexts.PolicyText);
                PutFolder(policy, "");
                Buttons.Primary(policy.Buttons, CommonTexts.Close).Subscribe(close);
                break;
            case PanelPage.WithdrawConsent:
                var agreed = PutQuestion(parent, new Medallion("shield"), PanelTexts.PreferencesTitle, PanelTexts.AgreedText);
                Buttons.Primary(agreed.Buttons, CommonTexts.Close).Subscribe(close);
                // Withdrawing doesn't close the page: Confirm swaps in a card with the new state,
                // and the player leaves it with its own button.
                Buttons.Text(agreed.Buttons, PanelTexts.Withdraw).Subscribe(() => Confirm(PanelChoice.Refuse, PanelTexts.WithdrawnText));
                break;
            case PanelPage.RenewConsent:
                var withdrawn = PutQuestion(parent, new Medallion("shield"), PanelTexts.PreferencesTitle, PanelTexts.WithdrawnText);
                Buttons.Primary(withdrawn.Buttons, PanelTexts.AgreeAgain).Subscribe(() => Confirm(PanelChoice.Accept, PanelTexts.AgreedText));
                Buttons.Text(withdrawn.Buttons, CommonTexts.Close).Subscribe(close);
                break;
            case PanelPage.PrivacyRights:
                var rights = PutQuestion(parent, new Medallion("shield"), PanelTexts.RightsTitle, PanelTexts.RightsText);
                Buttons.Primary(rights.Buttons, CommonTexts.Close).Subscribe(close);
                Buttons.Secondary(rights.Buttons, PanelTexts.Ask).Subscribe(() => Choose(PanelChoice.ContactSupport));
                // Deleting takes two steps. This button only swaps in the second question, and
                // DeleteData is reported from there.
                Buttons.Text(rights.Buttons, PanelTexts.Delete).Subscribe(MakeSure);
                break;
            case PanelPage.Support:
                // The text is null because the answers come first and the closing text is added
                // below them. The width of 920 is an upper limit that Fit reduces in narrow
                // windows.
                var support = Put(parent, Measures.IsPhone ? null : new Medallion("chat", Tone.TealSoft, Tone.TealText), PanelTexts.SupportTitle, null, 920);
                var answers = new Node("Answers", support.Content);
                answers.Add(new Column { Spacing = Measures.Of(12, phone: 8), ExpandWidth = true });
                AddAnswer(answers, "search", PanelTexts.SupportZoom);
                if (!Measures.IsPhone)
                {
                    // With isKey, the second argument is the caption drawn on the key instead of
                    // the name of an icon.
                    AddAnswer(answers, "F11", PanelTexts.SupportKeys, isKey: true);
                    AddAnswer(answers, "Tab", PanelTexts.SupportPointer, isKey: true);
                }
                AddAnswer(answers, "bulb-color", PanelTexts.SupportHints);
                AddAnswer(answers, "life-full", PanelTexts.SupportHearts);
                AddAnswer(answers, "token-gold", PanelTexts.SupportCombos);
                if (hasCoins) AddAnswer(answers, "coin", PanelTexts.SupportCoins);
                Labels.Small(support.Content, PanelTexts.SupportText).Centred();
                PutFolder(support, "logs");
                Buttons.Primary(support.Buttons, CommonTexts.Close).Subscribe(close);
                break;
        }

        void MakeSure()
        {
            var sure = PutQuestion(parent, new Medallion("info", Tone.RoseSoft, Tone.Rose), PanelTexts.SureTitle, PanelTexts.SureText);
            // The prominent button keeps the data and just closes the page, without reporting a
            // choice.
            Buttons.Primary(sure.Buttons, PanelTexts.KeepData).Subscribe(close);
            Buttons.Text(sure.Buttons, PanelTexts.SureDelete).Subscribe(() => Choose(PanelChoice.DeleteData));
        }

        // Replaces the question with a confirmation of the player's choice.
        void Confirm(PanelChoice choice, string answer)
        {
            // The new card is in place before the choice is reported, so whatever the callback
            // does happens with the confirmation already built.
            var confirmed = PutQuestion(parent, new Medallion("check", Tone.TealSoft, Tone.TealText), PanelTexts.PreferencesTitle, answer);
            Buttons.Primary(confirmed.Buttons, CommonTexts.Close).Subscribe(close);
            choose(choice);
        }

        void Choose(PanelChoice choice)
        {
            // Closing comes first, so the callback for the choice runs after the page has been
            // told to close. Confirm differs: it reports the choice and leaves the page open.
            close();
            choose(choice);
        }
    }

    private static PopupBody PutQuestion(Node parent, Medallion medallion, string title, string text) => Put(parent, medallion, title, text, 400);

    /// <summary>Adds a centred card, which scrolls if it is higher than the window. It replaces the previous card.</summary>
    private static PopupBody Put(Node parent, Medallion? medallion, string title, Words? text, float width)
    {
        // The old card is found by its name, so this must match the name given to the new node
        // below. On the first call there is none, and nothing is destroyed.
        parent.Find("Stage")?.Destroy();
        var stage = new Node("Stage", parent).Stretch().Add(new ScrollArea { Enabled = false });
        var popup = PopupBody.Put(stage.Content, medallion, title, text, width);
        // Callers add text and buttons after Put has returned, which changes the card's height, so
        // it must be centred again. The listener on the stage does the same when the available
        // space changes.
        popup.Node.Add(new SizeListener(Fit));
        stage.Node.Add(new SizeListener(Fit));
        Fit();
        return popup;

        void Fit()
        {
            // Leaves 32 units of the parent's width free. For a limit of 400, a parent of 360
            // gives 328, and one of 1200 gives 400. The result doesn't depend on the card's own
            // size, so setting it from the card's size listener settles at once.
            popup.Node.Width = Math.Min(width, parent.Width - 32);
            PopupFrame.Centre(stage, popup.Node, popup.Above);
        }
    }

    /// <summary>Adds a wider card for long texts.</summary>
    private static PopupBody PutLongText(Node parent, Medallion medallion, string title, string text)
    {
        // The text is passed as null and added as a separate label, so that its style can be
        // smaller on phones.
        var popup = Put(parent, medallion, title, null, 560);
        Labels.Put(popup.Content, Measures.Of(TypeStyle.Body, phone: TypeStyle.Small), text);
        return popup;
    }

    /// <summary>Adds an answer to a frequent question, with the icon that is used in the game.</summary>
    private static void AddAnswer(Node answers, string icon, string text, bool isKey = false)
    {
        var row = new Node(icon, answers);
        row.Add(new Row { Spacing = Measures.Of(14, phone: 10), Align = new Vector2(0, 0.5f) });
        float size = Measures.Of(34, phone: 28);
        if (isKey) PutKey(row, icon, size);
        else Pictures.Icon(row, icon, size);
        var label = Labels.Put(row, Measures.Of(TypeStyle.Body, phone: TypeStyle.Small), text);
        label.HasEvenLines = true;
        label.Node.Add(new LayoutItem { FlexibleWidth = 1 });
    }

    /// <summary>Adds a picture of a keyboard key in the size of an icon.</summary>
    private static void PutKey(Node row, string name, float size)
    {
        // Colours read from Tones don't follow a change of theme, so the edge and lip are set
        // inside Themed rather than once.
        var key = Cards.Put(row, Tone.Surface, 8).Themed(static p => (p.Edge, p.Lip) = (new Line(2, Tones.Line), new Line(3, Tones.Lip))).Node;
        // The key is 6 units lower than it is wide: 34 by 28 for a size of 34.
        key.Add(new LayoutItem { MinWidth = size, PreferredWidth = size, MinHeight = size - 6, PreferredHeight = size - 6 });
        // A bare string would be converted to a translation key, so the caption is wrapped as
        // plain text.
        Labels.Line(key, TypeStyle.Small.WithSize(12).In(Tone.Ink), Words.Plain(name));
    }

    private static void PutFolder(PopupBody popup, string folder)
    {
        var plate = Cards.Inset(popup.Content, 14).Node;
        plate.Add(new Column { Padding = new Padding(14, 10), ExpandWidth = true });
        // Only displays the path, as plain text because it isn't a translation key. The folder is
        // neither opened nor created here.
        Labels.Small(plate, Words.Plain(Path.Combine(App.Current.Files.Folder, folder))).Align = new TextAlign(HorizontalAlign.Centre);
    }
}
