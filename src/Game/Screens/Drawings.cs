namespace Twinsight.Game;

/// <summary>The drawings that came with the program: pictures of many shapes that are too rich to be icons.</summary>
public static class Drawings
{
    /// <summary>The drawing of a name such as "hand"; it is an error when there is none.</summary>
    public static SvgPicture Get(string name) =>
        App.Current.Resources.Load<SvgPicture>("drawings/" + name) ?? throw new FileNotFoundException($"The drawing '{name}' did not come with the program.");

    /// <summary>Puts a drawing on a screen, in the size in which it was drawn.</summary>
    public static Node Put(Node parent, string name)
    {
        var picture = Get(name);
        var node = new Node(name, parent) { Size = picture.Size };
        node.Add(new Image(picture) { CatchesInput = false });
        return node;
    }
}
