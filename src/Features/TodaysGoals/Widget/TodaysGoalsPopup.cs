/*
 * Lists the day's goals in a window, with the secret level as the last row. `Build` creates a
 * fixed set of rows once, and `Open` only refills them from the model, hiding those without a
 * goal.
 */
namespace Twinsight.TodaysGoals;

/// <summary>Names today's goals to whoever has seen only how many of them are reached.</summary>
public sealed class TodaysGoalsPopup : AbstractWindowViewController, IOpen<TodaysGoalsWidgetModel>
{
    private const float RowHeight = 50;

    private readonly TodaysGoalBehaviour[] _rows;

    private TodaysGoalsPopup(TodaysGoalBehaviour[] rows) => _rows = rows;

    public override string ScreenId => "todays_goals";

    public static TodaysGoalsPopup Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("gift-color"), "um_tg_banner_title");
        var list = new Node("Goals", popup.Content);
        list.Add(new Column { Spacing = 8, ExpandWidth = true });
        Buttons.Primary(popup.Buttons, CommonTexts.Ok).GoesBack();
        // One row more than the goals of a day; the extra one is for the secret level.
        return new TodaysGoalsPopup([.. Enumerable.Range(0, TodaysGoalsTasks.PerDay + 1)
            .Select(_ => TodaysGoalBehaviour.Put(list, isLow: false, RowHeight, TypeStyle.Small))]);
    }

    public void Open(TodaysGoalsWidgetModel value)
    {
        // Stops before the last row. With two goals and four rows, rows 0 and 1 are filled, row 2
        // is hidden and row 3 is left for the secret level.
        for (int i = 0; i < _rows.Length - 1; i++)
        {
            _rows[i].Node.Active = i < value.Goals.Count;
            if (i < value.Goals.Count) _rows[i].Show(value.Goals[i]);
        }
        _rows[^1].ShowSecretLevel(isOpen: value.IsCompletedGoals);
    }
}
