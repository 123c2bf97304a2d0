namespace Twinsight.TodaysGoals;

/// <summary>Keeps the record of the player's days, and begins a new day in it.</summary>
public sealed class TodaysGoalsDataController(ITodaysGoalsAppStateSender appStateSender, IDataProvider dataProvider, TodaysGoalsTimeController timeController)
{
    private const string Key = "TodaysGoalsDataController.Data";
    private const int DaysOfActivity = 7;

    /// <summary>One object for everybody. Whoever changes it calls <see cref="SaveData"/>.</summary>
    public TodaysGoalsData Data { get; private set; } = new();

    public DateTime ModuleInstallDate => TodaysGoalsTimeController.FromUnixTimestamp(Data.ModuleInstallDate);

    /// <summary>To be called before anybody else listens for a new day: they rely on the counters being empty by then.</summary>
    public void Initialize()
    {
        appStateSender.ActivityChanged += OnActivityChanged;
        timeController.DateChanged += UpdateData;
        Data = dataProvider.GetValue(Key, new TodaysGoalsData());
        UpdateData();
    }

    /// <summary>Adds to what was done today for a goal, and returns how much that is now.</summary>
    public int Count(string id, int amount)
    {
        BeginDay();
        int total = Data.ActualModel.EventsData.GetValueOrDefault(id) + amount;
        Data.ActualModel.EventsData[id] = total;
        SaveData();
        return total;
    }

    /// <summary>Empties the counters if they are those of another day.</summary>
    public void BeginDay()
    {
        uint today = timeController.TodayBinary;
        if (Data.ActualDate != today) (Data.ActualDate, Data.ActualModel) = (today, new TodaysGoalsModel());
    }

    public void SaveData() => dataProvider.SetValue(Key, Data);

    private void UpdateData()
    {
        BeginDay();
        uint today = timeController.TodayBinary;
        var activity = Data.ActivityDictionary;
        // The computer's clock may have been ahead: nobody shall wait until it is there again.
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
