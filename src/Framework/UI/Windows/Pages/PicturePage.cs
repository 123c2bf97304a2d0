namespace Twinsight.Framework.UI.Windows;

/// <summary>A page of an explanation: a picture that works without words, and a line below it.</summary>
public static class PicturePage
{
    private const float PictureWidth = 444, PictureHeight = 268, Gap = 16;

    public static Vector2 Size => new(PictureWidth * Scale, PictureHeight * Scale + Measures.Of(66, phone: 100));

    /// <summary>How much smaller pictures are on phones.</summary>
    public static float Scale => Measures.Of(1, phone: 287 / PictureWidth);

    /// <summary>Fills a page.</summary>
    /// <returns>The picture's frame, which cuts off what reaches beyond it.</returns>
    public static Node Put(Node page, Text line)
    {
        line.AtMiddle(PictureHeight * Scale + Gap, PictureWidth * Scale).Centred();
        var frame = PutOver(page);
        frame.Add(new Mask { Radius = 22 });
        return frame;
    }

    /// <summary>The same place without a frame, for what stands on the picture's edge.</summary>
    public static Node PutOver(Node page) => new Node("Picture", page).Stretch().Inset(Edge.Top, 0, PictureHeight * Scale);

    /// <summary>A layer on which things are drawn in one size, and shown smaller on phones.</summary>
    public static Node PutStage(Node picture) => new("Stage", picture) { Size = new Vector2(PictureWidth, PictureHeight), Scale = new Vector2(Scale) };
}
