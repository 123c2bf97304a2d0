using System.Globalization;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Keeps the events' records among the saved values, each under its type and the event's number.</summary>
public sealed class LiveOpsProgressCollection(IDataProvider data) : ILiveOpsProgressCollection
{
    private const string Key = nameof(LiveOpsProgressCollection);

    private readonly Progress _index = data.GetValue(Key, new Progress());

    public T? GetProgress<T>(int id) where T : class => data.GetValue<T?>(KeyOf<T>(id), null);

    public void SetProgress<T>(int id, T progress) where T : class
    {
        data.SetValue(KeyOf<T>(id), progress);
        string name = id.ToString(CultureInfo.InvariantCulture);
        if (_index.Ids.Contains(name)) return;
        _index.Ids.Add(name);
        data.SetValue(Key, _index);
    }

    private static string KeyOf<T>(int id) => typeof(T).Name + id.ToString(CultureInfo.InvariantCulture);

    /// <summary>The events of which there are records.</summary>
    private sealed class Progress
    {
        public List<string> Ids { get; set; } = [];
    }
}
