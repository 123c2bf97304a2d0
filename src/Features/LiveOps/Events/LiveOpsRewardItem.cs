using System.Text.Json;

namespace Twinsight.LiveOps;

/// <summary>A reward that the player receives in an event.</summary>
public sealed class LiveOpsRewardItem
{
    /// <summary>The id of the award on the server; -1 for other rewards.</summary>
    public int Id { get; set; }

    public LiveOpsRewardType Type { get; set; }

    /// <summary>The amount, or the JSON of a <see cref="LiveOpsGraphicReward"/>.</summary>
    public string Data { get; set; } = "";

    /// <summary>Returns the look of an award; null when there is none.</summary>
    public LiveOpsGraphicReward? GetGraphicData()
    {
        if (Type == LiveOpsRewardType.Hint || Data.Length == 0) return null;
        try
        {
            return LiveOpsContext.Require<IJsonProvider>().FromJson<LiveOpsGraphicReward>(Data);
        }
        catch (JsonException e)
        {
            // A pack may define a medal like a number of hints: with an amount instead of a look.
            Log.Error($"[liveops] The look of the reward {Id} can't be read; the event's icon is shown instead.", e);
            return null;
        }
    }
}

/// <summary>The types of rewards.</summary>
public enum LiveOpsRewardType { Hint = 0, Postcard = 100, Medal = 101 }

/// <summary>The quality of an award.</summary>
public enum RewardValue { None = 0, Bronze = 1, Silver = 2, Gold = 3 }

/// <summary>The look of an award.</summary>
public sealed class LiveOpsGraphicReward
{
    /// <summary>The quality of a postcard's frame; 0 for no frame.</summary>
    public int FrameStyle { get; set; }

    public RewardValue RewardValue { get; set; }

    /// <summary>The part of the text keys that identifies the event.</summary>
    public string LocalPrefix { get; set; } = "";

    public string Name { get; set; } = "";

    public int PackId { get; set; }

    public LiveOpsResourceType ResourceType { get; set; }

    public QvrTextureType InPackType { get; set; }

    /// <summary>The ids of the awards that this one replaces; null when there are none.</summary>
    public List<int>? IdsToHide { get; set; }

    /// <summary>Returns the picture for awards of this quality in the current event; null when there is none.</summary>
    public Picture? GetSprite() => LiveOpsContext.GetInstance<LiveOpsController>()?.GetCustomAward((int)RewardValue);
}
