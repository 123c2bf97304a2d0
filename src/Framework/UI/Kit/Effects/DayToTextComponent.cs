/*
 * Writes the local day when enabled and when focus returns, and checks once a second in between
 * whether the date has changed. Disabling stops the routine, so enabling again doesn't leave two
 * running.
 */
namespace Twinsight.Framework.UI.Kit;

/// <summary>Shows today's day of the month on its node's text, also after midnight.</summary>
public sealed class DayToTextComponent : Component
{
    private Text? _field;
    private DateTime _date;

    private static DateTime Today => App.Current.Clock.LocalNow.Date;

    protected override void OnCreate() => _field = Node.Get<Text>();

    protected override void OnEnable()
    {
        Show();
        Run(Watching());
    }

    protected override void OnFocus(bool focused)
    {
        if (focused) Show();
    }

    protected override void OnDisable() => StopRoutines();

    private IEnumerator<Wait> Watching()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (Today != _date) Show();
        }
    }

    private void Show()
    {
        // The date is remembered even without a text, which keeps Watching from calling this every
        // second.
        _date = Today;
        if (_field != null) _field.Content = _date.Day.ToString();
    }
}
