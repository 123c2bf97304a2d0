using System.Globalization;
using Quorvane.Extensions;

namespace Twinsight.Gallery;

/// <summary>Puts medals and postcards into the trophy cabinet that nobody has won.</summary>
internal static class AwardsQdmWindow
{
    public static void Build(MakersRows rows)
    {
        rows.Title("An award of an event");
        var id = rows.Text("Id", "makers_1");
        var picture = rows.Text("Picture", "slots_default_gold");
        var title = rows.Text("Title's text key", "um_slots_title");
        bool isPostcard = false;
        rows.Switch("Is a postcard", isPostcard, isOn => isPostcard = isOn);
        var source = rows.Choice("Comes from", Enum.GetNames<AwardEventType>(), (int)AwardEventType.Tournaments);
        var frame = rows.Choice("Frame", Enum.GetNames<AwardFrameType>());
        var received = new AwardsQdmDateTime(rows);
        rows.Do("Into the cabinet", "Create", () =>
        {
            long time = received.GetDateTime().ToSecondsPrecision();
            ProjectContext.Require<AwardsAdapterEvents>().Handle(new AwardEvent
            {
                id = id.Content,
                localization_key = title.Content,
                resource_id = picture.Content,
                award_type = AwardType.Event,
                state = AwardState.Accepted,
                received_timestamp = time,
                EndDateLong = time,
                EventState = AwardEventState.Collected,
                IsPostcard = isPostcard,
                EventType = (AwardEventType)source.Chosen,
                FrameType = (AwardFrameType)frame.Chosen,
            });
            string created = id.Content;
            // One that is there already would only be changed.
            id.Content = $"makers_{App.Current.Clock.Frame.ToString(CultureInfo.InvariantCulture)}";
            return $"'{created}' is in the cabinet.";
        });
    }
}

/// <summary>A date and a time, each in three fields with a button that fills them.</summary>
internal sealed class AwardsQdmDateTime
{
    private readonly TextField[] _day, _time;

    public AwardsQdmDateTime(MakersRows rows)
    {
        _day = Put("Day", "Today");
        _time = Put("Time", "Now");

        TextField[] Put(string label, string button)
        {
            var row = rows.AddRow(label);
            TextField[] fields = [.. Enumerable.Range(0, 3).Select(i => MakersRows.AddNumber(row, 0, label == "Day" && i == 0 ? 72 : 54))];
            Fill();
            rows.AddButton(row, button, () =>
            {
                Fill();
                return $"{label}: {string.Join(' ', fields.Select(static field => field.Content))}";
            });
            return fields;

            void Fill()
            {
                int[] parts = label == "Day" ? [Now.Year, Now.Month, Now.Day] : [Now.Hour, Now.Minute, Now.Second];
                for (int i = 0; i < parts.Length; i++) fields[i].Content = parts[i].ToString(CultureInfo.InvariantCulture);
            }
        }
    }

    private static DateTime Now => ETime.Now;

    /// <summary>What is written there. An empty field counts as now, and too large a number as the largest that there is.</summary>
    public DateTime GetDateTime()
    {
        int year = Part(_day[0], Now.Year, 1, 2100), month = Part(_day[1], Now.Month, 1, 12);
        return new DateTime(year, month, Part(_day[2], Now.Day, 1, DateTime.DaysInMonth(year, month)), Part(_time[0], Now.Hour, 0, 23),
            Part(_time[1], Now.Minute, 0, 59), Part(_time[2], Now.Second, 0, 59), DateTimeKind.Local);

        static int Part(TextField field, int now, int least, int most) => Math.Clamp(field.Number ?? now, least, most);
    }
}
