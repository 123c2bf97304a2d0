/*
 * Drives an awards manager through a CabinetStage, whose servers answer inside the test process.
 * Awards arrive through Win and pictures are asked for with GetAwardSpriteAsync or
 * ProvideCupSprite, but the tests expect results only after Game.Step or StepSeconds has moved the
 * program on. The outcome is read from what the stage collects: Asked for requests, Pictures for
 * finished loads and Noted for analytics, while _given holds the answers to the test's own
 * requests. Setting Instead swaps server responses for failures, and Tell starts or ends a
 * session, which decides when lost pictures are tried again.
 */
using System.Net;

namespace Twinsight.Features.Tests.Awards;

/// <summary>Tests how award pictures are loaded, retried and released.</summary>
public sealed class PictureTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new object of this class for each test case, so no case sees the files or
    /// saved awards of another.
    /// </summary>
    private readonly CabinetStage _stage = new();
    private readonly List<(string Award, Texture? Picture)> _given = [];

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Evaluated anew at each use, so it follows Asked after a Clear. The text behind the equals
    /// sign is the list of ids: "/awards/api/v1/awards?id=10,4" gives "10,4".
    /// </summary>
    private IEnumerable<string> Configurations => _stage.Asked.Where(question => question.Contains("?id=")).Select(question => question.Split('=')[1]);

    [Fact]
    public void Awards_are_requested_in_small_groups_the_newest_first_and_only_once()
    {
        _stage.Draw(Enumerable.Range(1, 14).Where(id => id != 10)); // the tenth has no picture
        // The day equals the id, so award 14 is the newest. Groups of at most six then give 14 to
        // 9, 8 to 3, and the remaining two.
        _stage.Win(Enumerable.Range(1, 14).Select(id => CabinetStage.Make(id, day: id)));
        _stage.Game.Step(60);
        Assert.Equal(["14,13,12,11,10,9", "8,7,6,5,4,3", "2,1"], Configurations);
        Assert.Equal(13, Directory.GetFiles(_stage.PackagesFolder).Length);
        Assert.Equal("-10", Assert.Single(_stage.Pictures, id => id[0] == '-'));
        Assert.Empty(_stage.Noted);

        _stage.Asked.Clear();
        // The restart keeps the folder with the saved awards and the 13 packages, so only the
        // tenth is still missing.
        _stage.Open();
        _stage.Game.Step(30);
        Assert.Equal(["10"], Configurations);
        File.Delete(Path.Combine(_stage.PackagesFolder, "4"));
        _stage.Asked.Clear();
        // No restart here: the new session state alone must make the manager notice the deleted
        // file. It asks for 10 and 4 together, but only 4 has a package to download.
        _stage.Tell(QuorSessionState.merged);
        _stage.Game.Step(30);
        Assert.Equal(["/awards/api/v1/awards?id=10,4", "/awards/packs/4.qvr"], _stage.Asked);
    }

    [Fact]
    public void Without_a_server_a_request_is_sent_five_times_and_one_error_is_reported()
    {
        _stage.Instead = static _ => new HttpResponseMessage(HttpStatusCode.BadGateway);
        _stage.Win(CabinetStage.Make(1));
        Ask(1);
        // Six passes for five expected requests: at least one pass must send nothing, which shows
        // that the attempts end.
        foreach (int wait in new[] { 0, 30, 60, 120, 300, 600 })
        {
            _stage.Game.StepSeconds(wait);
            _stage.Game.Step(5);
        }
        Assert.Equal(5, _stage.Asked.Count(static question => question == "/awards/api/coord"));
        Assert.StartsWith("awards_download_error {\"uid\":-1,\"reason\":\"config_error\"", Assert.Single(_stage.Noted));
        // The caller gets a single answer, null, and not one for each failed attempt.
        Assert.Equal(("1", null), Assert.Single(_given));
        // The next session starts with new attempts.
        _stage.Draw(1);
        // The server must work again before the session starts, otherwise the new attempts would
        // meet the same error.
        _stage.Instead = static _ => null;
        _stage.Tell(QuorSessionState.started);
        _stage.Game.Step(10);
        Assert.Equal(["-1", "1"], _stage.Pictures);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_missing_or_empty_award_package_is_requested_again(bool isEmpty)
    {
        _stage.Draw(1);
        // Only the package fails. For other requests the function returns null, so the real server
        // still describes the award.
        _stage.Instead = question => question.EndsWith(".qvr") ? new HttpResponseMessage(isEmpty ? HttpStatusCode.OK : HttpStatusCode.NotFound) : null;
        _stage.Win(CabinetStage.Make(1));
        Ask(1);
        _stage.Game.Step(10);
        Assert.Equal(["-1"], _stage.Pictures);
        // A failed download must leave nothing on disk, or the empty file could pass for a loaded
        // package.
        Assert.False(Directory.Exists(_stage.PackagesFolder));
        _stage.Instead = static _ => null;
        // The retry comes within the same session, after a wait, without any call to Tell.
        _stage.Game.StepSeconds(60);
        _stage.Game.Step(5);
        Assert.Equal(["-1", "1"], _stage.Pictures);
        // Only the first two fields of each note are compared: the name with the uid, and the
        // reason or time.
        Assert.Equal(["awards_download_error {\"uid\":1,\"reason\":\"content\"", "awards_download_success {\"uid\":1,\"time_1s\":0"],
            _stage.Noted.Select(note => string.Join(',', note.Split(',')[..2])));
    }

    [Fact]
    public void An_unavailable_award_picture_is_given_up_and_requested_again_in_the_next_session()
    {
        _stage.Draw(1);
        _stage.Instead = static question => question.EndsWith(".qvr") ? new HttpResponseMessage(HttpStatusCode.NotFound) : null;
        _stage.Win(CabinetStage.Make(1));
        // 3000 seconds in all, enough to use up the attempts. The next check tells giving up apart
        // from waiting for another try.
        for (int i = 0; i < 5; i++) _stage.Game.StepSeconds(600);
        Assert.False(_stage.Awards.AwardInLoadOrQueue("1"));
        _stage.Instead = static _ => null;
        _stage.Tell(QuorSessionState.started);
        _stage.Game.Step(20);
        Assert.Equal("1", _stage.Pictures[^1]);
    }

    [Fact]
    public void Loading_stops_when_a_session_ends_and_continues_in_the_next_one()
    {
        _stage.Draw(1, 2);
        _stage.Win(CabinetStage.Make(1), CabinetStage.Make(2));
        Ask(1);
        // No step has run since the request, so the session ends before the picture can arrive.
        _stage.Tell(QuorSessionState.may_stop);
        _stage.Game.Step();
        Assert.False(_stage.Awards.AwardInLoadOrQueue("1"));
        _stage.Tell(QuorSessionState.merged);
        _stage.Game.Step(20);
        Assert.DoesNotContain(_stage.Pictures, id => id[0] == '-');
        // The interrupted request may also have been answered with null, so only answers with a
        // picture are counted.
        Assert.Equal("1", Assert.Single(_given, given => given.Picture != null).Award);
    }

    [Fact]
    public void A_damaged_award_package_is_reported_and_downloaded_again_in_the_next_session()
    {
        _stage.Draw(1);
        _stage.Win(CabinetStage.Make(1));
        _stage.Game.Step(20);
        string file = Path.Combine(_stage.PackagesFolder, "1");
        var whole = File.ReadAllBytes(file);
        // Three kinds of damage: only the first 20 bytes, all but the last 60, and an empty file.
        // Each round ends with the whole file restored, which the next one damages again.
        foreach (byte[] damaged in new[] { whole[..20], whole[..^60], [] })
        {
            File.WriteAllBytes(file, damaged);
            _stage.Pictures.Clear();
            _given.Clear();
            Ask(1);
            _stage.Game.Step(5);
            Assert.Equal(("1", null), Assert.Single(_given));
            Assert.Equal(["-1"], _stage.Pictures);
            _stage.Tell(QuorSessionState.started);
            _stage.Game.Step(20);
            Assert.Equal(whole, File.ReadAllBytes(file));
        }
    }

    [Fact]
    public void A_lost_award_package_may_return_with_another_number()
    {
        _stage.Draw(1);
        _stage.Win(CabinetStage.Make(1));
        _stage.Game.Step(20);
        File.Delete(Path.Combine(_stage.PackagesFolder, "1"));
        // The server now lists award 1 in package 9, while the address still leads to the package
        // that exists. The manager must find the picture by the award's id and not rely on the
        // package number.
        const string other = """{"content":[{"id":9,"url":"packs/1.qvr","awards":[{"id":"1","name":"award_1"}]}]}""";
        _stage.Instead = static question => question.Contains("?id=") ? new HttpResponseMessage { Content = new StringContent(other) } : null;
        _stage.Tell(QuorSessionState.merged);
        _stage.Game.Step(20);
        Ask(1);
        _stage.Game.Step(5);
        Assert.NotNull(Assert.Single(_given).Picture);
    }

    [Fact]
    public void A_shared_award_picture_is_freed_when_its_last_user_releases_it()
    {
        _stage.DrawAsset("medal");
        var award = CabinetStage.Make(1, resource: "medal");
        // The first user releases the picture at once, like a popup that was closed while the picture was loading.
        _stage.Awards.GetAwardSpriteAsync(award, (asked, picture) => _stage.Awards.ReleaseAwardSprite(asked, picture));
        // With the request above, three users share one download. The first has already released
        // its share when the checks begin, so two releases remain: the first keeps the texture,
        // the second frees it.
        for (int i = 0; i < 2; i++) _stage.Awards.GetAwardSpriteAsync(award, Keep);
        _stage.Game.Step(20);
        Assert.Single(_stage.Asked, question => question.EndsWith("medal.qvr"));
        var medal = _given[0].Picture!; // both requests have been answered
        Assert.Same(medal, _given[1].Picture);
        _stage.Awards.ReleaseAwardSprite(award, medal);
        Assert.False(medal.IsReleased);
        _stage.Awards.ReleaseAwardSprite(award, medal);
        Assert.True(medal.IsReleased);

        // A request after the release must bring a usable texture and not the freed one.
        _stage.Awards.GetAwardSpriteAsync(award, Keep);
        _stage.Game.Step(20);
        Assert.False(_given[2].Picture!.IsReleased);
    }

    [Fact]
    public void A_preloaded_file_also_serves_requests_made_while_it_is_loading()
    {
        _stage.DrawAsset("medal");
        _stage.Awards.CacheCupSprite("medal");
        Texture? medal = null;
        // Asked before any step, while the preload is still under way. The single request checked
        // below shows that both calls share it.
        _stage.Awards.ProvideCupSprite("medal", picture => medal = picture);
        _stage.Game.Step(20);
        Assert.NotNull(medal);
        Assert.Single(_stage.Asked, question => question.EndsWith("medal.qvr"));
        int failures = 0;
        // Neither id has a file on the server. Each must call the failure callback once, even
        // though no success callback is given.
        foreach (string id in new[] { "", "unknown" }) _stage.Awards.ProvideCupSprite(id, null, () => failures++);
        _stage.Game.Step(20);
        Assert.Equal(2, failures);
    }

    private void Ask(int award) => _stage.Awards.GetAwardSpriteAsync(CabinetStage.Make(award), Keep);

    /// <summary>
    /// The picture is null when loading failed, and such answers are kept too.
    /// </summary>
    private void Keep(AwardMeta award, Texture? picture) => _given.Add((award.id, picture));
}
