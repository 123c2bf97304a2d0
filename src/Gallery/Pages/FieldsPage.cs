/*
 * Shows one card of text fields and one of drop-down lists, plus a single list at the bottom edge.
 * The step opens the month list and checks that it did open, and the number field has the focus
 * from the start.
 */
namespace Twinsight.Gallery;

/// <summary>Text fields and drop-down lists.</summary>
internal static class FieldsPage
{
    [GalleryPage("fields", IsScreen = false)]
    public static void Build(Node page, PageSteps steps)
    {
        AddBackground(page);
        float left = Measures.Of(40, phone: 16), width = Measures.Of(300, phone: 343);
        var card = Cards.Card(page).AsColumn(gap: 12, edge: 16).At(left, 32, width);
        Labels.H3(card.Node, Words.Plain("Write"));
        Fields.Text(card.Node, Words.Plain("Search"));
        var number = Fields.Number(card.Node, Words.Plain("123"), 2450);
        Fields.Text(card.Node, Words.Plain("Search"), "A text that is longer than its field scrolls with the caret");
        // Mixes right-to-left words with digits and a Latin name, to show how one field orders
        // both directions.
        Fields.Text(card.Node, Words.Plain("Search"), "ابحث عن 12 فرقا في Twinsight");
        Fields.Text(card.Node, Words.Plain("Search"), "Disabled").Interactable = false;

        // The two-digit format gives the keys month_full_01 to month_full_12.
        var months = Enumerable.Range(1, 12).Select(static month => (Words)$"month_full_{month:00}").ToArray();
        var levels = Enumerable.Range(1, 10_000).Select(static level => Words.Format("content_level", level)).ToArray();
        var choices = Cards.Card(page).AsColumn(gap: 12, edge: 16);
        // A phone has no room for two columns, so the second card goes below the first at 400.
        // Elsewhere it stands beside it, at 40 + 300 + 24 = 364.
        if (Measures.IsPhone) choices.At(left, 400, width);
        else choices.At(left + width + 24, 32, width);
        Labels.H3(choices.Node, Words.Plain("Choose"));
        var month = DropDown.Put(choices.Node, months, chosen: 4);
        DropDown.Put(choices.Node, levels, chosen: 4999);
        // This list stands at the bottom edge, so it has to open upwards.
        var low = DropDown.Put(page, months);
        low.At(left, page.Height - 60, width);

        steps.Do("Open the months", month.Press).Check("The months are open", () => month.IsOpen);
        App.Current.Input.Focus.Set(number);
    }
}
