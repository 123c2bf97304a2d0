using System.Globalization;
using System.Text.Json;
using Quorvane.Extensions;
using Twinsight.Awards;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Passes awards from live events and tournaments to the trophy cabinet.</summary>
public sealed class AwardsAdapterEvents(IDataProvider dataProvider, IJsonProvider jsonProvider) : IAwardsAdapterEvents
{
    private const string TextPrefix = "liveops_awards_events_";

    public event Action<AwardEvent>? OnEventAwardChanged;

    /// <summary>Never raised, because awards are always won one at a time.</summary>
    public event Action<List<AwardEvent>>? OnEventAwardsChanged
    {
        add { }
        remove { }
    }

    /// <summary>Adds a saved reward of a live event to the cabinet, unless the reward is a hint.</summary>
    public void AwardChanged(int eventId, LiveOpsRewardItemData itemData)
    {
        if (ReadAward(eventId, itemData) is { } award) Handle(award);
    }

    /// <summary>Adds an award to the cabinet.</summary>
    public void Handle(AwardEvent? award)
    {
        if (award != null) OnEventAwardChanged?.Invoke(award);
    }

    /// <summary>Returns the awards that were won before the cabinet existed.</summary>
    public IReadOnlyList<AwardEvent> Migrate() =>
    [
        .. from saved in dataProvider.GetValue(LiveOpsEventData.Key, new LiveOpsEventData()).EventsData
           from item in saved.Value
           let award = ReadAward(saved.Key, item)
           where award != null
           select award,
    ];

    public void ReadyToListen() { }

    public IReadOnlyList<(string Id, AwardEventType Type, string ResourceId)>? MigrateLocalAwards() => null;

    /// <summary>Converts the frame style of a live event's award.</summary>
    public static AwardFrameType Translate(int liveOpsFrameStyle) => liveOpsFrameStyle switch
    {
        0 => AwardFrameType.None,
        1 => AwardFrameType.Bronze,
        2 => AwardFrameType.Silver,
        3 => AwardFrameType.Gold,
        _ => throw new ArgumentOutOfRangeException(nameof(liveOpsFrameStyle), liveOpsFrameStyle, "There is no frame of this style."),
    };

    /// <summary>Returns the award that a reward contains; null for hints and for unreadable data, so that the other awards are still shown.</summary>
    private AwardEvent? ReadAward(int eventId, LiveOpsRewardItemData reward)
    {
        // Damaged data may contain null entries.
        if (reward is not { Item: { } item } || item.Type == LiveOpsRewardType.Hint) return null;
        LiveOpsGraphicReward look;
        long time;
        try
        {
            look = jsonProvider.FromJson<LiveOpsGraphicReward>(item.Data) ?? throw new JsonException("The award has no look.");
            time = DateTime.FromBinary(long.Parse(reward.EventTime, CultureInfo.InvariantCulture)).ToSecondsPrecision();
        }
        catch (Exception e) when (e is JsonException or FormatException or OverflowException or ArgumentException)
        {
            Log.Error($"The award {item.Id} of the event {eventId} can't be read; it is missing in the cabinet.", e);
            return null;
        }
        return new AwardEvent
        {
            id = item.Id.ToString(CultureInfo.InvariantCulture),
            award_type = AwardType.Event,
            state = AwardState.Accepted,
            received_timestamp = time,
            EndDateLong = time,
            EventId = eventId,
            localization_key = TextPrefix + look.LocalPrefix,
            FrameType = GetFrame(look.FrameStyle, item.Id),
            EventState = AwardEventState.Collected,
            EventType = AwardEventType.LiveOps,
            IsPostcard = item.Type == LiveOpsRewardType.Postcard,
        };
    }

    private static AwardFrameType GetFrame(int style, int award)
    {
        try
        {
            return Translate(style);
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Error($"The award {award} has an unknown frame; it is shown without one.", e);
            return AwardFrameType.None;
        }
    }
}
