namespace Twinsight.Framework.Platform;

/// <summary>Takes the request to delete the player's data, and calls back when that is done.</summary>
public delegate void RemoveUserDataEvent(Action done);
