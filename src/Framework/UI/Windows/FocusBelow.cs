namespace Twinsight.Framework.UI.Windows;

internal static class FocusBelow
{
    /// <summary>Leads the keyboard to what lies below something that closes.</summary>
    /// <param name="before">What had it when that opened.</param>
    public static void GoBack(this Focus focus, Control? before)
    {
        var place = before.IsAlive() ? before.Node : null;
        // Its manager may have opened another window over it meanwhile.
        if (place?.GetAbove<IWindowsManager>()?.GetTop()?.GetView() is { } top && !place.IsWithin(top)) focus.Enter(top, top.Get<FocusPlace>()?.Last);
        else focus.Enter(place, before);
    }
}
