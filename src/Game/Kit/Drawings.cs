namespace Twinsight.Game;

/// <summary>Loads the SVG drawings shipped with the program, which are too detailed to be icons.</summary>
public static class Drawings
{
    /// <summary>The default rotation of the hand in degrees, counterclockwise. It makes the hand point to the upper left.</summary>
    public const float HandTilt = 34;

    /// <summary>Returns a drawing by its name, such as "hand". Throws if there is none.</summary>
    public static SvgPicture Get(string name) =>
        App.Current.Resources.Load<SvgPicture>("drawings/" + name) ?? throw new FileNotFoundException($"The drawing '{name}' is missing in the program's files.");

    /// <summary>Loads a drawing in the background so that it is available later, because loading takes longer than a frame.</summary>
    public static void Preload(string name) => _ = App.Current.Resources.LoadAsync<SvgPicture>("drawings/" + name);

    /// <summary>Adds a drawing to a node, in its original size.</summary>
    public static Node Put(Node parent, string name)
    {
        var picture = Get(name);
        var node = new Node(name, parent) { Size = picture.Size };
        node.Add(new Image(picture) { CatchesInput = false });
        return node;
    }

    /// <summary>Adds the hand that points at things in tutorials. Its pivot, for position, rotation and scale, is the fingertip.</summary>
    /// <param name="length">The length from the fingertip to the end of the sleeve.</param>
    /// <param name="tilt">The rotation in degrees, counterclockwise.</param>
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
