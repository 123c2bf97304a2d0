/*
 * Holds the list window's closing button, and drops its subscribers when the window unsubscribes.
 */
namespace Twinsight.Bench.Windows;

/// <summary>The view of <see cref="ListController"/>.</summary>
internal sealed class ListView : AbstractWindowView
{
    public required SimpleButton Done { get; init; }

    protected override void OnUnsubscribe() => Done.UnsubscribeAll();
}
