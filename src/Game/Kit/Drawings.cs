namespace Twinsight.Game;

/// <summary>The drawings that came with the program: pictures of many shapes that are too rich to be icons.</summary>
public static class Drawings
{
    /// <summary>How far a hand leans, in degrees against the clock: from below it points up to the left.</summary>
    public const float HandTilt = 34;

    /// <summary>The drawing of a name such as "hand"; it is an error when there is none.</summary>
    public static SvgPicture Get(string name) =>
        App.Current.Resources.Load<SvgPicture>("drawings/" + name) ?? throw new FileNotFoundException($"The drawing '{name}' did not come with the program.");

    /// <summary>Has a drawing at hand before it is wanted: to read one takes longer than a frame.</summary>
    public static void Prepare(string name) => _ = App.Current.Resources.LoadAsync<SvgPicture>("drawings/" + name);

    /// <summary>Puts a drawing on a screen, in the size in which it was drawn.</summary>
    public static Node Put(Node parent, string name)
    {
        var picture = Get(name);
        var node = new Node(name, parent) { Size = picture.Size };
        node.Add(new Image(picture) { CatchesInput = false });
        return node;
    }

    /// <summary>Puts the hand that shows what to do. It has its place at the fingertip, around which it also turns and shrinks.</summary>
    /// <param name="length">From the fingertip to the end of the sleeve.</param>
    /// <param name="tilt">In degrees against the clock.</param>
    public static Node PutHand(Node parent, float length, float tilt = HandTilt)
    {
        const float drawnLength = 190, tipLeft = 60, tipTop = 6;
        var hand = Put(parent, "hand");
        hand.Name = "Hand";
        hand.Pivot = new Vector2(tipLeft / hand.Width, 1 - tipTop / hand.Height);
        hand.Size *= length / drawnLength;
        hand.Rotation = tilt;
        return hand;
    }
}
