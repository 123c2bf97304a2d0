namespace Twinsight.Framework.UI.Animations;

/// <summary>Gives a popup the way of coming and going that nearly all of them have.</summary>
public static class PopupAnimations
{
    /// <param name="window">The node of the window's view.</param>
    /// <param name="body">What grows and shrinks on it.</param>
    public static void Put(Node window, Node body)
    {
        var group = body.Add(new Group());
        window.Add(new PopupShowAnimation(group));
        window.Add(new PopupHideAnimation(group));
    }
}
