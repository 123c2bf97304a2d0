namespace Twinsight.Game;

/// <summary>Says once, in passing, what a thing on a level's bar is.</summary>
/// <remarks>No find takes it away: who finds quickly would never get to read it.</remarks>
public sealed class BarTip : Component
{
    // On a phone there is room for two short lines, right above the bar.
    private const float PhoneWidth = 157, FadeSeconds = 0.3f, Seconds = 5;

    private readonly Text _text;
    private readonly StatusBarFrame? _frame;
    private readonly InputGate? _window;
    private readonly string _key;
    private float _read;

    private BarTip(Text text, StatusBarFrame? frame, InputGate? window, string key) => (_text, _frame, _window, _key) = (text, frame, window, key);

    /// <param name="thing">What it is about; it stands above that.</param>
    /// <param name="arrow">Where along the words that is, 0 to 1.</param>
    /// <param name="aside">How far it goes aside on a phone, where coins would be above the thing.</param>
    /// <param name="key">Under this the device remembers that it was read.</param>
    public static BarTip Put(Node thing, Words words, float arrow, float aside, string key)
    {
        var bubble = Bubble.Put(thing, words, Measures.Of(0, phone: PhoneWidth));
        bubble.Arrow = arrow;
        (bubble.Node.Anchor, bubble.Node.Pivot, bubble.Node.Offset) = (new Vector2(0.5f, 1), new Vector2(arrow, 0), new Vector2(0, 14));
        var text = bubble.Node.GetBelow<Text>()!; // a bubble has words
        // It takes the place of the level's name for a while.
        var frame = thing.GetAbove<StatusBarFrame>();
        frame?.ShowNames(false, FadeSeconds);
        if (Measures.IsPhone)
        {
            bubble.Node.Offset = new Vector2(frame is { Coins.Node.ActiveInTree: true } ? aside : -4, 2);
            bubble.Node.Need<Row>().Padding = new Padding(12, 4);
            text.FontSize = TypeStyle.Caption.Size;
        }
        bubble.Node.Add(new Group { Alpha = 0, CatchesInput = false }).AlphaTo(1, FadeSeconds).After(FadeSeconds);
        return bubble.Node.Add(new BarTip(text, frame, thing.GetAbove<InputGate>(), key));
    }

    public void Say(Words words) => _text.Say(words);

    protected override void OnUpdate()
    {
        // Under the settings nobody reads it.
        if (_read >= Seconds || _window is { Enabled: false }) return;
        _read += App.Current.Clock.Delta;
        if (_read < Seconds) return;
        Node.Need<Group>().AlphaTo(0, FadeSeconds).OnEnd(() =>
        {
            DevicePrefsExtensions.SetBool(_key, true);
            Leave();
        });
    }

    /// <summary>Makes room at once. Unless it was read to its end, it comes again in the next level.</summary>
    public void Leave()
    {
        if (IsDead) return;
        _frame?.ShowNames(true, FadeSeconds);
        Node.Destroy();
    }
}
