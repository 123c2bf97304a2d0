/*
 * Builds the part of a developer page where an event award is typed in, and turns the fields into
 * an AwardEvent. The constructor adds the rows, CollectFields reads them when the award is
 * created, and FillNewId should follow so that the next award gets its own id. AwardsQdmDateTime
 * supplies the date and time and always yields a valid one, whatever numbers were entered.
 */
using System.Globalization;
using Quorvane.Extensions;
using Twinsight.Slots;

namespace Twinsight.Gallery;

/// <summary>The form fields for creating an award of an event.</summary>
internal sealed class AwardsQdmCreateEventAward
{
    private readonly TextField _id, _resourceId, _localization;
    private readonly DropDown _eventType, _frameType;
    private readonly AwardsQdmDateTime _timestamp;
    private bool _isPostcard;

    public AwardsQdmCreateEventAward(DeveloperRows rows)
    {
        _id = rows.Text("Id", "");
        _resourceId = rows.Text("Picture", TrophyTypeUtils.GetMedalResourceId(null, TrophyType.Gold) ?? "");
        _localization = rows.Text("Text key of the title", "um_slots_title");
        rows.Switch("Is a postcard", _isPostcard, isOn => _isPostcard = isOn);
        // CollectFields casts the chosen index straight to the enum, so the enum's values must run
        // from 0 without gaps to match the order of the names. The same holds for the frame type.
        _eventType = rows.Choice("Comes from", Enum.GetNames<AwardEventType>(), (int)AwardEventType.Tournaments);
        _frameType = rows.Choice("Frame", Enum.GetNames<AwardFrameType>());
        _timestamp = new AwardsQdmDateTime(rows);
        FillNewId();
    }

    /// <summary>Fills in a new random id, because an existing id would only change that award.</summary>
    public void FillNewId() => _id.Content = $"makers_{App.Current.Random.Next(1_000_000)}";

    public AwardEvent CollectFields()
    {
        // One time serves as both the received time and the end date of the award.
        long time = _timestamp.GetDateTime().ToSecondsPrecision();
        return new AwardEvent
        {
            id = _id.Content,
            localization_key = _localization.Content,
            resource_id = _resourceId.Content,
            award_type = AwardType.Event,
            state = AwardState.Accepted,
            received_timestamp = time,
            EndDateLong = time,
            EventState = AwardEventState.Collected,
            IsPostcard = _isPostcard,
            EventType = (AwardEventType)_eventType.Chosen,
            FrameType = (AwardFrameType)_frameType.Chosen,
        };
    }
}

/// <summary>A date and a time with three number fields each, and buttons that fill in today and now.</summary>
internal sealed class AwardsQdmDateTime
{
    /// <summary>
    /// Three fields each, from the largest unit to the smallest: year, month, day and hour, minute,
    /// second. GetDateTime relies on this order.
    /// </summary>
    private readonly TextField[] _day, _time;

    public AwardsQdmDateTime(DeveloperRows rows)
    {
        _day = Put("Day", "Today");
        _time = Put("Time", "Now");

        TextField[] Put(string label, string button)
        {
            var row = rows.AddRow(label);
            TextField[] fields = [.. Enumerable.Range(0, 3).Select(i => DeveloperRows.AddNumber(row, 0, label == "Day" && i == 0 ? 72 : 54))];
            Fill();
            rows.AddButton(row, button, () =>
            {
                Fill();
                return $"{label}: {string.Join(' ', fields.Select(static field => field.Content))}";
            });
            return fields;

            // Writes the current date or time into this row's fields, both when the row is created
            // and on each click of its button.
            void Fill()
            {
                int[] parts = label == "Day" ? [Now.Year, Now.Month, Now.Day] : [Now.Hour, Now.Minute, Now.Second];
                for (int i = 0; i < parts.Length; i++) fields[i].Content = parts[i].ToString(CultureInfo.InvariantCulture);
            }
        }
    }

    private static DateTime Now => ETime.Now;

    /// <summary>Returns the entered date and time. Empty fields count as now, and values out of range are clamped.</summary>
    public DateTime GetDateTime()
    {
        // Year and month are settled first, because they limit the day: 31 entered for February
        // 2023 becomes 28.
        int year = Part(_day[0], Now.Year, 1, 2100), month = Part(_day[1], Now.Month, 1, 12);
        return new DateTime(year, month, Part(_day[2], Now.Day, 1, DateTime.DaysInMonth(year, month)), Part(_time[0], Now.Hour, 0, 23),
            Part(_time[1], Now.Minute, 0, 59), Part(_time[2], Now.Second, 0, 59), DateTimeKind.Local);

        static int Part(TextField field, int now, int least, int most) => Math.Clamp(field.Number ?? now, least, most);
    }
}
