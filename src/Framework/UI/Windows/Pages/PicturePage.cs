namespace Twinsight.Framework.UI.Windows;

/// <summary>A page of an explanation, with a picture and a line of text below it.</summary>
public static class PicturePage
{
    private const float PictureWidth = 444, PictureHeight = 268, Gap = 16;

    public static Vector2 Size => new(PictureWidth * Scale, PictureHeight * Scale + Measures.Of(66, phone: 100));

    /// <summary>The scale of the pictures, which are smaller on phones.</summary>
    public static float Scale => Measures.Of(1, phone: 287 / PictureWidth);

    /// <summary>Adds the picture's frame and the text to a page.</summary>
    /// <returns>The frame for the picture. It clips its content.</returns>
    public static Node Put(Node page, Text line)
    {
        line.AtMiddle(PictureHeight * Scale + Gap, PictureWidth * Scale).Centred();
        var frame = PutOver(page);
        frame.Add(new Mask { Radius = 22 });
        return frame;
    }

    /// <summary>Adds a node in the same place that doesn't clip its content, for elements at the picture's edge.</summary>
    public static Node PutOver(Node page) => new Node("Picture", page).Stretch().Inset(Edge.Top, 0, PictureHeight * Scale);

    /// <summary>Adds a node for drawing the picture in a fixed size. It is scaled down on phones.</summary>
    public static Node PutStage(Node picture) => new("Stage", picture) { Size = new Vector2(PictureWidth, PictureHeight), Scale = new Vector2(Scale) };
}
