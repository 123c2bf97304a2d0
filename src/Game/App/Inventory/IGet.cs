namespace Twinsight.Game;

/// <summary>Finds things by their ids.</summary>
public interface IGet<out T>
{
    /// <summary>Null when nothing has the id.</summary>
    T? Get(string uid);
}
