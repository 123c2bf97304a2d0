namespace Twinsight.Engine;

/// <summary>The view of one entry of a recycling list; derive from it to hold the parts that an entry fills.</summary>
public class ListCell : Component
{
    /// <summary>The entry that it shows.</summary>
    public int Index { get; internal set; }

    internal Template? Template { get; set; }

    /// <summary>Shows the entry's data anew, on <see cref="RecyclingList.Renew"/>.</summary>
    public virtual void Renew() { }
}
