namespace Twinsight.Desktop.Tests;

public sealed class GalleryTests
{
    public static TheoryData<string> Pages => new(GalleryPages.All.Select(p => p.Name));

    [Theory]
    [MemberData(nameof(Pages))]
    public void Every_page_shows_something_in_every_way_it_can_be_shown(string name)
    {
        var complaints = new List<string>();
        void Listen(LogLevel level, string text)
        {
            if (level == LogLevel.Error) complaints.Add(text);
        }
        Log.Written += Listen;
        try
        {
            using var game = new Headless(new(640, 480));
            GalleryScreen.Show(isPhone: false);
            game.Step();
            var gallery = game.App.Find<GalleryScreen>()!; // Show has just made it
            gallery.Open(GalleryPages.All.ToList().FindIndex(p => p.Name == name));
            game.StepSeconds(0.5);
            Assert.InRange(Colors(game), 50, int.MaxValue);
            while (gallery.Steps.Next is { } step)
            {
                Assert.True(gallery.Steps.Take(), step);
                game.StepSeconds(0.5);
            }
            foreach (var way in new[] { "Dark", "Phone", "Mirrored" })
            {
                game.Tap(way);
                game.StepSeconds(0.5);
                Assert.InRange(Colors(game), 50, int.MaxValue);
            }
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(complaints);
    }

    private static int Colors(Headless game)
    {
        using var picture = game.Picture();
        return picture.Pixels.Distinct().Count();
    }
}
