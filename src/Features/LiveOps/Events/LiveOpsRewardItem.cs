using System.Text.Json;

namespace Twinsight.LiveOps;

/// <summary>Something that a player gets in an event.</summary>
public sealed class LiveOpsRewardItem
{
    /// <summary>The award's number at the server; -1 for what has none.</summary>
    public int Id { get; set; }

    public LiveOpsRewardType Type { get; set; }

    /// <summary>How many of it, or the JSON of a <see cref="LiveOpsGraphicReward"/>.</summary>
    public string Data { get; set; } = "";

    /// <summary>What there is to see of an award; null when there is nothing.</summary>
    public LiveOpsGraphicReward? GetGraphicData()
    {
        if (Type == LiveOpsRewardType.Hint || Data.Length == 0) return null;
        try
        {
            return LiveOpsContext.Require<IJsonProvider>().FromJson<LiveOpsGraphicReward>(Data);
        }
        catch (JsonException e)
        {
            // A pack may give a medal as it gives hints: so many of them, and no word about their look.
            Log.Error($"[liveops] The look of the reward {Id} can't be read; the event's icon stands for it.", e);
            return null;
        }
    }
}

/// <summary>What a reward is.</summary>
public enum LiveOpsRewardType { Hint = 0, Postcard = 100, Medal = 101 }

/// <summary>The worth of an award.</summary>
public enum RewardValue { None = 0, Bronze = 1, Silver = 2, Gold = 3 }

/// <summary>What there is to see of an award.</summary>
public sealed class LiveOpsGraphicReward
{
    /// <summary>The grade of a postcard's frame; 0 for what has no frame.</summary>
    public int FrameStyle { get; set; }

    public RewardValue RewardValue { get; set; }

    /// <summary>The part of its event's text keys that is its own.</summary>
    public string LocalPrefix { get; set; } = "";

    public string Name { get; set; } = "";

    public int PackId { get; set; }

    public LiveOpsResourceType ResourceType { get; set; }

    public QvrTextureType InPackType { get; set; }

    /// <summary>The awards that it takes the place of; null when there are none.</summary>
    public List<int>? IdsToHide { get; set; }

    /// <summary>Its picture, as long as its event lasts.</summary>
    public Picture? GetSprite() => LiveOpsContext.GetInstance<LiveOpsController>()?.GetCustomAward((int)RewardValue);
}
