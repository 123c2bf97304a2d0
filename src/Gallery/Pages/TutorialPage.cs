/*
 * Shows three tutorial signs, each over its own pair of pictures seen by its own camera. All
 * cameras look at one shared sprite in the world, and the local Put builds the pictures before it
 * lets a callback add the sign.
 */
namespace Twinsight.Gallery;

/// <summary>The animated signs that explain the first level without words: tap here, zoom in there.</summary>
internal static class TutorialPage
{
    /// <summary>
    /// Window is computed from Middle, and static fields are set in the order they are written, so
    /// Middle must stay first.
    /// </summary>
    private static readonly Vector2 Middle = new CameraControllerSettings().CameraStartPosition, Window = Middle + new Vector2(-1.7f, -1.9f);

    [GalleryPage("tutorial", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        var body = Body(page);
        var picture = new Node("World") { Position = Middle, Scale = new Vector2(4), Layer = Layers.GetLayer(Layers.BG) };
        picture.Add(new Sprite(DemoPictures.Preview()));
        Put(0, "A tap", images => TutorialSigns.PutHand(images, Window));
        Put(1, "A closer look with the mouse", images => TutorialSigns.PutZoomSign(images, Window, byFinger: false, static () => { }));
        Put(2, "and with two fingers", images => TutorialSigns.PutZoomSign(images, Window, byFinger: true, static () => { }));

        void Put(int index, string name, Action<GameImagesController> show)
        {
            // Two columns: index 2 starts the second row, at left 40 and top 412.
            float left = 40 + index % 2 * 482, top = 50 + index / 2 * 362;
            var images = GameImagesController.Put(body);
            images.Prints[0].At(left, top, 462, 294);
            // The second picture gets the same place but is switched off, so only the first one
            // shows.
            images.Prints[1].At(left, top, 462, 294).Node.Active = false;
            images.ShowCameras(new CameraController(new CameraControllerSettings()));
            show(images);
            Note(body, name, left, top - 26, 462);
        }
    }
}
