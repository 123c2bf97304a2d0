using System.Globalization;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Saves the progress in live events. The keys consist of the type of the data and the id of the event.</summary>
public sealed class LiveOpsProgressCollection(IDataProvider data) : ILiveOpsProgressCollection
{
    private const string Key = nameof(LiveOpsProgressCollection);

    private readonly Progress _index = data.GetValue(Key, new Progress());

    /// <summary>The ids of the events with saved progress. Call <see cref="SaveIds"/> after changing the list.</summary>
    internal List<string> Ids => _index.Ids;

    internal IDataProvider Data => data;

    public T? GetProgress<T>(int id) where T : class => data.GetValue<T?>(KeyOf<T>(NameOf(id)), null);

    public void SetProgress<T>(int id, T progress) where T : class
    {
        string name = NameOf(id);
        data.SetValue(KeyOf<T>(name), progress);
        if (Ids.Contains(name)) return;
        Ids.Add(name);
        SaveIds();
    }

    internal static string NameOf(int id) => id.ToString(CultureInfo.InvariantCulture);

    internal static string KeyOf<T>(string name) => typeof(T).Name + name;

    internal void SaveIds() => data.SetValue(Key, _index);

    /// <summary>The saved list of event ids.</summary>
    private sealed class Progress
    {
        public List<string> Ids { get; set; } = [];
    }
}
