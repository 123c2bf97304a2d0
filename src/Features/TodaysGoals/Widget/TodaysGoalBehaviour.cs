/*
 * Builds one row whose name is followed by four alternative signs: a progress count, a check, a
 * lock and an unlock. `Put` creates all four without choosing one, so `Show` or `ShowSecretLevel`
 * has to follow before the row makes sense. Both go through `ShowOnly`, which leaves a single sign
 * active and also sets the background. `Animate` and `Unlock` play nothing themselves: they add
 * steps at fixed times to a sequence that the caller owns.
 */
namespace Twinsight.TodaysGoals;

/// <summary>A row of the goals' card: a goal and its progress.</summary>
internal sealed class TodaysGoalBehaviour : Component
{
    private const float GrowSeconds = 0.3f, PulseSeconds = 0.1f, PulseScale = 1.3f;

    /// <summary>
    /// Null for a low row, which then lies on a bare node and gets no background colour from
    /// `ShowOnly`.
    /// </summary>
    private readonly Plate? _plate;
    private readonly Text _name, _progress;
    private readonly Node _count, _check, _lock, _unlock;

    private TodaysGoalBehaviour(Plate? plate, Text name, Text progress, Node count, Node check, Node locked, Node unlocked) =>
        (_plate, _name, _progress, _count, _check, _lock, _unlock) = (plate, name, progress, count, check, locked, unlocked);

    /// <param name="isLow">Whether there is little room, so that the row has no background and a smaller icon.</param>
    public static TodaysGoalBehaviour Put(Node parent, bool isLow, float height, TypeStyle words)
    {
        var plate = isLow ? null : Cards.Put(parent, TgThemeColorsKey.tg_goal_back_main, 16);
        var row = plate?.Node ?? new Node("Goal", parent);
        row.AsRow(isLow ? 4 : 10, isLow ? 0 : 14);
        row.Add(new LayoutItem { MinHeight = height, PreferredHeight = height, Priority = 2 });
        var name = Labels.Lines(row, words.In(TgThemeColorsKey.tg_goal_text_main), Words.Plain(""));
        name.Align = new TextAlign(HorizontalAlign.Left, VerticalAlign.Capline);
        name.Node.Add(new LayoutItem { FlexibleWidth = 1 });
        var count = PutSign();
        var progress = Labels.Line(count, (isLow ? words : TypeStyle.H3).In(TgThemeColorsKey.tg_goal_progress_text_main), Words.Plain(""));
        return row.Add(new TodaysGoalBehaviour(plate, name, progress, count, PutIcon("check", TgThemeColorsKey.tg_completed_circle_main, Tone.TealText),
            PutIcon("lock", Tone.Violet, Tone.Ink2), PutIcon("unlock", Tone.Violet, Tone.VioletText)));

        // `ink` colours the icon only in a low row; otherwise the icon is white on a disc of
        // colour `disc`.
        Node PutIcon(string icon, ThemeColor disc, Tone ink)
        {
            var sign = PutSign();
            if (isLow) Pictures.Icon(sign, icon, 18, ink);
            else Disc.Flat(sign, 28, disc, icon, 18, Tone.White);
            return sign;
        }

        // The icon may be mirrored for Arabic, so animations scale a separate node around it.
        Node PutSign()
        {
            var sign = new Node("Sign", row);
            sign.Add(new Row { Align = new Vector2(0.5f) });
            return sign;
        }
    }

    /// <summary>Shows a goal with the progress that the player has seen last.</summary>
    public void Show(TodaysGoalsUiGoalModel goal)
    {
        _name.SetText(goal.LocalizationKey);
        ShowProgress(goal);
        // Judged by the value seen last: with PreviousValue 2, Value 5 and Goal 5 the row still
        // shows "2/5", and `Animate` brings the check later.
        ShowOnly(goal.PreviousValue >= goal.Goal ? _check : _count);
    }

    /// <summary>Shows the secret level, locked or open.</summary>
    public void ShowSecretLevel(bool isOpen)
    {
        _name.SetText("um_tg_goal_secret_level");
        ShowOnly(isOpen ? _unlock : _lock);
    }

    /// <summary>Animates the new progress of the goal.</summary>
    public void Animate(Sequence sequence, TodaysGoalsUiGoalModel goal)
    {
        sequence.Call(0.5, () =>
        {
            // Must precede `ShowProgress`, which prints PreviousValue. Setting it inside the
            // callback keeps the old number on screen until half a second has passed.
            goal.PreviousValue = goal.Value;
            ShowProgress(goal);
        });
        if (!goal.IsComplete)
        {
            sequence.Insert(0.5, Pulse(_count, PulseSeconds));
            return;
        }
        // A completed goal swaps signs in two halves: the count shrinks from 1 to 1.3 seconds,
        // then the check grows from 1.3 to 1.6.
        sequence.Insert(1, _count.ScaleTo(0, GrowSeconds));
        sequence.Call(1 + GrowSeconds, () =>
        {
            ShowOnly(_check);
            // Has to come after `ShowOnly`, which sets every sign back to full size; otherwise the
            // check would appear at once instead of growing.
            _check.Scale = Vector2.Zero;
        });
        sequence.Insert(1 + GrowSeconds, _check.ScaleTo(1, GrowSeconds));
    }

    /// <summary>Animates the opening of the lock.</summary>
    public void Unlock(Sequence sequence, double at)
    {
        sequence.Call(at, () => ShowOnly(_unlock));
        sequence.Insert(at, Pulse(_unlock, 0.25));
    }

    private static Tween Pulse(Node node, double seconds) => node.ScaleTo(PulseScale, seconds).Loop(LoopKind.ThereAndBack, 2);

    private void ShowProgress(TodaysGoalsUiGoalModel goal) => _progress.SetText(Words.Plain($"{Numbers.Text(goal.PreviousValue)}/{Numbers.Text(goal.Goal)}"));

    private void ShowOnly(Node sign)
    {
        foreach (var other in (ReadOnlySpan<Node>)[_count, _check, _lock, _unlock])
        {
            other.Active = other == sign;
            // Undoes the zero scale that `Animate` leaves on the count, so the row can show
            // another goal afterwards.
            other.Scale = Vector2.One;
        }
        _plate?.In(sign == _check ? Tone.TealSoft : TgThemeColorsKey.tg_goal_back_main);
    }
}
