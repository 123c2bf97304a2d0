namespace Twinsight.Framework.Sound;

/// <summary>Mixes what is to be played.</summary>
public static class IListExtensions
{
    /// <summary>Gives every element another place than it had.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        // Never swapping an element with itself is what moves all of them.
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = App.Current.Random.Next(i);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
