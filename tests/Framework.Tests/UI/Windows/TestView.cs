namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>The view of <see cref="TestWindow{T}"/>: a plate over the whole screen, and a button in its middle.</summary>
internal sealed class TestView<T> : AbstractWindowView
{
    public required Button Button { get; init; }

    /// <param name="seconds">The duration of the show animation; the hide animation takes two thirds of it.</param>
    public static Func<Node, TestView<T>> Layout(float seconds, bool isOneOff = false, QuorUiMultiTouch fingers = QuorUiMultiTouch.Ignore) => node =>
    {
        var name = typeof(T).Name;
        node.Add(new PlainColor());
        var body = new Node($"{name}Button", node) { Size = new(200, 100) };
        body.Add(new PlainColor());
        if (seconds > 0)
        {
            var group = body.Add(new Group());
            node.Add(new PopupShowAnimation(group) { DurationShowingContent = seconds });
            node.Add(new PopupHideAnimation(group) { Duration = seconds * 2 / 3 });
        }
        return new TestView<T> { Button = body.Add(new Button()), IsOneOff = isOneOff, MultiTouch = fingers };
    };

    protected override void OnUnsubscribe() => Button.ClearListeners();
}
