namespace Twinsight.Game;

/// <summary>Looks through what is kept of all events that the player has met, and forgets it.</summary>
public static class EventRecords
{
    extension(LiveOpsProgressCollection events)
    {
        /// <summary>The records of a type, in the order in which the player met the events; null for those that have none.</summary>
        public IEnumerable<T?> GetAll<T>() where T : class =>
            events.Ids.Select(name => events.Data.GetValue<T?>(LiveOpsProgressCollection.KeyOf<T>(name), null));

        /// <summary>Forgets an event's record of a type; false when there was no such event.</summary>
        public bool DeleteProgress<T>(int id) where T : class
        {
            string name = LiveOpsProgressCollection.NameOf(id);
            if (!events.Ids.Remove(name)) return false;
            events.Data.Delete<T>(LiveOpsProgressCollection.KeyOf<T>(name));
            events.SaveIds();
            return true;
        }

        /// <summary>Forgets the records of a type of all events; false when there were no events.</summary>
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
