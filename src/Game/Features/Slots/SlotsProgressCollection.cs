/*
 * Writes each tournament's progress under its own key and lists that key in an index, which is
 * read once at construction and written back only when a key is added or removed.
 */
using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Saves the player's progress in each tournament, and the list of all keys used for that.</summary>
public sealed class SlotsProgressCollection(IDataProvider dataProvider) : ISlotsProgressCollection
{
    private const string IdsKey = "SlotsProgressIdsKey";

    private readonly SlotsDataIds _keys = dataProvider.GetValue(IdsKey, new SlotsDataIds());

    public EventProgress? GetProgress(string id) => dataProvider.GetValue<EventProgress?>(KeyOf(id), null);

    public void SetProgress(string id, EventProgress progress)
    {
        string key = KeyOf(id);
        dataProvider.SetValue(key, progress);
        if (_keys.ids.Contains(key)) return;
        _keys.ids.Add(key);
        dataProvider.SetValue(IdsKey, _keys);
    }

    public bool DeleteProgress(string id)
    {
        string key = KeyOf(id);
        // An id that isn't in the index ends here, with nothing deleted or written.
        if (!_keys.ids.Remove(key)) return false;
        dataProvider.Delete<EventProgress>(key);
        dataProvider.SetValue(IdsKey, _keys);
        return true;
    }

    /// <summary>
    /// The id "7" gives "EventProgressSlotsProgress_7". Renaming EventProgress changes the keys, so
    /// progress saved before is no longer found.
    /// </summary>
    private static string KeyOf(string id) => $"{nameof(EventProgress)}SlotsProgress_{id}";

    private sealed class SlotsDataIds
    {
        public List<string> ids { get; init; } = [];
    }
}
