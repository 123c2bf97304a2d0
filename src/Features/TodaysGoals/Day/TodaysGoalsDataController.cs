namespace Twinsight.TodaysGoals;

/// <summary>Saves the data about the player's days, and resets the counters on a new day.</summary>
public sealed class TodaysGoalsDataController(ITodaysGoalsAppStateSender appStateSender, IDataProvider dataProvider, TodaysGoalsTimeController timeController)
{
    private const string Key = "TodaysGoalsDataController.Data";
    private const int DaysOfActivity = 7;

    /// <summary>The data, shared by all parts. Call <see cref="SaveData"/> after a change.</summary>
    public TodaysGoalsData Data { get; private set; } = new();

    public DateTime ModuleInstallDate => TodaysGoalsTimeController.FromUnixTimestamp(Data.ModuleInstallDate);

    /// <summary>Loads the data. Call this before other parts subscribe to <c>DateChanged</c>, because they expect that the counters have been reset.</summary>
    public void Initialize()
    {
        appStateSender.ActivityChanged += OnActivityChanged;
        timeController.DateChanged += UpdateData;
        Data = dataProvider.GetValue(Key, new TodaysGoalsData());
        UpdateData();
    }

    /// <summary>Adds an amount to today's counter for a goal; returns the new total.</summary>
    public int Count(string id, int amount)
    {
        ResetCountersOnNewDay();
        int total = Data.ActualModel.EventsData.GetValueOrDefault(id) + amount;
        Data.ActualModel.EventsData[id] = total;
        SaveData();
        return total;
    }

    /// <summary>Resets the counters if they belong to another day.</summary>
    public void ResetCountersOnNewDay()
    {
        uint today = timeController.TodayBinary;
        if (Data.ActualDate != today) (Data.ActualDate, Data.ActualModel) = (today, new TodaysGoalsModel());
    }

    public void SaveData() => dataProvider.SetValue(Key, Data);

    private void UpdateData()
    {
        ResetCountersOnNewDay();
        uint today = timeController.TodayBinary;
        var activity = Data.ActivityDictionary;
        // If the computer's clock was ahead, saved dates may be in the future. Without this, the player would have to wait for them.
        if (Data.ModuleInstallDate == 0 || Data.ModuleInstallDate > today) Data.ModuleInstallDate = today;
        if (Data.CalculateSegmentDate > today) Data.CalculateSegmentDate = 0;
        foreach (uint day in activity.Keys.Where(day => day > today).ToArray()) activity.Remove(day);
        activity.TryAdd(today, 0);
        if (activity.Count > DaysOfActivity) activity.Remove(activity.Keys.Min());
        SaveData();
    }

    private void OnActivityChanged(int value)
    {
        uint today = timeController.TodayBinary;
        Data.ActivityDictionary[today] = Data.ActivityDictionary.GetValueOrDefault(today) + value;
        SaveData();
    }
}
