namespace Twinsight.Desktop.Tests;

/// <summary>Tests the description of the screen that scripted players get.</summary>
public sealed class ScreenStateTests
{
    [Fact]
    public void The_gallery_can_be_described_too()
    {
        using var game = new Headless(new(1024, 768));
        GalleryScreen.ShowOnly(GalleryPages.Find("pieces")!, DeviceForm.Tablet); // the gallery has this page
        game.StepSeconds(1);
        Assert.NotEmpty(ScreenStateReporter.Describe(game.App).Controls);
    }

    [Fact]
    public void Controls_outside_the_window_are_not_listed()
    {
        using var game = new Headless(new(1024, 768));
        GalleryScreen.ShowOnly(GalleryPages.Find("buttons")!, DeviceForm.Tablet); // the gallery has this page
        game.StepSeconds(1);
        var control = game.App.Root.AllBelow<Control>().First(control => control.Node.Path == ScreenStateReporter.Describe(game.App).Controls[0].Path);
        control.Node.Position -= new Vector2(2000, 0);
        Assert.DoesNotContain(ScreenStateReporter.Describe(game.App).Controls, static control => control.X < 0);
    }

    [Fact]
    public void A_scripted_player_can_complete_a_picture_from_the_description_of_its_pieces()
    {
        using var stage = new GameStage { Menu = "art", Config = { ["paintpair_free_hints"] = 2 } };
        stage.Start();
        stage.Win();
        // The first keys are free. The offer to earn more appears only after they are used.
        for (int i = 0; i < 3; i++)
        {
            stage.OpenLevel();
            stage.Win();
        }
        stage.Start();
        Assert.Null(Look().Pieces);
        Press("Earn keys");
        stage.Game.StepUntil(() =>
        {
            // An ad may be shown before the picture.
            stage.Panels.CloseAd(true);
            return Look().Pieces is { All: > 0 } pieces && pieces.Pieces.Count == pieces.All;
        });
        stage.Game.StepSeconds(4);
        Assert.Equal(2, Look().Hints);
        int all = Look().Pieces!.All; // not null: the game has waited for the pieces
        for (int placed = 0; placed < all; placed++)
        {
            Assert.Equal((placed, all), (Look().Pieces?.Placed, Look().Pieces?.All));
            var piece = Look().Pieces!.Pieces.First(static piece => piece.IsWanted); // not null: checked above
            stage.Game.Drag(PointOf(piece.X, piece.Y), PointOf(piece.OutlineX, piece.OutlineY), frames: 20);
            stage.Game.StepSeconds(2.5);
        }
        Assert.Null(Look().Pieces);

        ScreenState Look() => ScreenStateReporter.Describe(stage.Game.App);

        void Press(string name)
        {
            var control = Look().Controls.Single(control => control.Name == name);
            stage.Game.TapAt(PointOf(control.X, control.Y));
        }

        Vector2 PointOf(int x, int y) => new(x, stage.Game.App.Screen.Size.Y - y);
    }
}
