namespace Twinsight.Game;

/// <summary>Reads and deletes the saved records of all events that the player has seen.</summary>
public static class EventRecords
{
    extension(LiveOpsProgressCollection events)
    {
        /// <summary>Returns the records of a type in the order in which the player saw the events; null for events without one.</summary>
        public IEnumerable<T?> GetAll<T>() where T : class =>
            events.Ids.Select(name => events.Data.GetValue<T?>(LiveOpsProgressCollection.KeyOf<T>(name), null));

        /// <summary>Deletes an event's record of a type. Returns false if the event is unknown.</summary>
        public bool DeleteProgress<T>(int id) where T : class
        {
            string name = LiveOpsProgressCollection.NameOf(id);
            if (!events.Ids.Remove(name)) return false;
            events.Data.Delete<T>(LiveOpsProgressCollection.KeyOf<T>(name));
            events.SaveIds();
            return true;
        }

        /// <summary>Deletes the records of a type for all events. Returns false if there are no events.</summary>
        public bool DeleteAll<T>() where T : class
        {
            if (events.Ids.Count == 0) return false;
            foreach (string name in events.Ids) events.Data.Delete<T>(LiveOpsProgressCollection.KeyOf<T>(name));
            events.Ids.Clear();
            events.SaveIds();
            return true;
        }
    }
}
