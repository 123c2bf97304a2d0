using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Twinsight.DailyChallenge;
using Twinsight.Game.Pictavo;
using Twinsight.Game.Tests.Pictavo;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Game.Tests.Walks;

/// <summary>Plays the game by a script and records after each line of the script what has changed.</summary>
internal sealed partial class Walker : IDisposable
{
    // Half the usual frame rate, so that the walks take half as long.
    private const double FrameSeconds = 1 / 30.0;

    // The packs of events by path. Painting one takes seconds, and many walks use the same one.
    private static readonly Dictionary<string, byte[]> Painted = [];

    private readonly GameStage _stage = new();
    private readonly PiecesStage _pieces;
    private readonly StringBuilder _story = new();
    private readonly LogLines _log = new();
    private Dictionary<string, string> _saved = [];

    // The rows of each screen when it was last seen.
    private readonly Dictionary<string, IReadOnlyList<string>> _views = [];

    private string _screen = "";
    private int _events, _complaints;
    private SoundRecorder? _ears;

    public Walker()
    {
        _pieces = new PiecesStage(_stage);
        ServerSettings.Address = "http://features.example";
        var host = new ServerHost();
        var events = new EventsServer(AppContext.BaseDirectory, () => _stage.Game.App.Clock.LocalNow, host);
        _ = new AwardsServer(events.FindAward, host);
        _ = new GoalsServer(host);
        _ = new TournamentServer(Path.Combine(_stage.Folder, "tournament.json"), new SlotsServerLink().Salt, () => _stage.Game.App.Clock.UtcNow, host);
        var own = new HttpMessageInvoker(host.AsNetwork());
        // All servers deliver the same tiny level.
        byte[] level = _stage.Server.Files["/levels/level1.zip"];
        _stage.Server.Fallback = new HttpMessageInvoker(new StandInNetwork(async (message, stop) =>
        {
            string path = message.RequestUri?.AbsolutePath ?? "";
            if (path.EndsWith(".zip", StringComparison.Ordinal)) return Give(level);
            if (!path.StartsWith("/liveops/packs/", StringComparison.Ordinal)) return await own.SendAsync(message, stop).ConfigureAwait(false);
            if (Painted.TryGetValue(path, out byte[]? pack)) return Give(pack);
            using var answer = await own.SendAsync(message, stop).ConfigureAwait(false);
            return Give(Painted[path] = await answer.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false));
        }));
        SmallLevels.ServePreviews(_stage.Server);
        SmallPictures.Serve(_stage.Server);
        _stage.Launched += () =>
        {
            Game.FrameSeconds = FrameSeconds;
            _ears = SoundRecorder.Open();
        };
    }

    /// <inheritdoc cref="View"/>
    public IReadOnlyList<string> Rows => View.Rows(Game.App);

    private Headless Game => _stage.Game;

    private DraggablePiece NextPiece => _pieces.Play.CurrentGroup?.DraggablePieces[0] ?? throw new InvalidOperationException("The picture is complete.");

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    /// <summary>Runs a script and returns it with the changes after each line.</summary>
    public string Walk(IEnumerable<string> script)
    {
        foreach (string line in script)
        {
            _story.Append(line).Append('\n');
            if (!line.StartsWith("> ", StringComparison.Ordinal)) continue;
            try
            {
                foreach (string deed in line[2..].Split("; ")) Do(deed.Split(' '));
            }
            catch (Exception e) when (e is InvalidOperationException or TimeoutException or ArgumentException or NullReferenceException)
            {
                Say("STUCK", e.Message);
            }
            if (_ears != null) Look();
        }
        // Leave out the version, so that a new version changes no walk.
        return _story.Replace(Game.App.Version, "…").ToString();
    }

    private void Do(string[] words)
    {
        string rest = string.Join(' ', words[1..]);
        switch (words[0])
        {
            case "menu": _stage.Menu = rest; break;
            case "config": _stage.Config[words[1]] = JsonNode.Parse(words[2]); break;
            case "device": _stage.Device = new Device { LanguageOverride = words[1] == "en" ? null : words[1], DarkOverride = words[2] == "dark" }; break;
            case "dots": _stage.DotsPerInch = Number(1); break;
            case "start": Start(words.Length > 1 ? Number(1) : 0); break;
            case "kill": _stage.Kill(); break;
            case "network": _stage.Server.Failure = rest == "off" ? new HttpRequestException("There is no network.") : null; break;
            case "press": Game.Tap(rest); Game.StepSeconds(1); break;
            case "click": Click(rest); Game.StepSeconds(1); break;
            case "point": Game.TapAt(new Vector2(Number(1) * 10, Game.App.Screen.Size.Y - Number(2) * 10)); Game.StepSeconds(1); break;
            case "type": Game.Type(Enum.Parse<Key>(rest)); Game.StepSeconds(0.5); break;
            case "drag": Game.Drag(words[1], new Vector2(Number(2), Number(3))); Game.StepSeconds(1); break;
            case "wheel": Game.TurnWheel(Game.App.Screen.Size / 2, new Vector2(0, Number(1))); Game.StepSeconds(0.5); break;
            case "resize": Game.App.Screen.Resize(new Vector2(Number(1), Number(2)), 1); Game.StepSeconds(0.5); break;
            case "wait": Game.StepSeconds(Number(1)); break;
            case "asleep": Game.TimeShift += TimeSpan.FromDays(Number(1)); Game.StepSeconds(1); break;
            case "away": Game.StayInBackground(Number(1)); Game.StepSeconds(0.5); break;
            case "play": _stage.OpenLevel(Enum.Parse<GameModeType>(rest)); break;
            case "level": _stage.WaitForLevel(); break;
            case "find": for (int i = words.Length > 1 ? (int)Number(1) : 1; i > 0; i--) _stage.TapDifference(); break;
            case "miss": _stage.TapNothing(); Game.StepSeconds(0.5); break;
            case "win": Win(); Game.StepSeconds(5); Collect(); break;
            // Reports this result of a spin directly, because real spins are random.
            case "gems": SlotsController.Instance.SlotMachineController.SpinEventInvocation((int)Number(1)); Game.StepSeconds(2); break;
            case "brought": _stage.Panels.CloseAd(true); Game.StepSeconds(1); break;
            case "month": WinMonth(); break;
            case "hover": Game.Hover(new Vector2(Number(1) * 10, Game.App.Screen.Size.Y - Number(2) * 10)); Game.StepSeconds(1); break;
            case "answer": _stage.Panels.Choose(Enum.Parse<PanelChoice>(rest)); Game.StepSeconds(1); break;
            case "pieces": _pieces.WaitForPieces(); break;
            case "place": _pieces.Place(NextPiece); Game.StepSeconds(2); break;
            case "misplace": Misplace(); Game.StepSeconds(2); break;
            default: throw new ArgumentException($"There is no command '{words[0]}'.");
        }

        float Number(int word) => float.Parse(words[word], CultureInfo.InvariantCulture);
    }

    private void Start(float daysLater)
    {
        _stage.Start(TimeSpan.FromDays(daysLater));
        // Without random delays, fades and level times are the same in every run.
        Game.Hitches = null;
    }

    /// <summary>Finds all remaining differences; fails when something covers the level.</summary>
    private void Win()
    {
        const int most = 40;
        var modes = _stage.Get<GameModeController>();
        for (int i = 0; modes.IsPlayingLevel; i++)
        {
            if (i == most) throw new InvalidOperationException("The level can't be won.");
            _stage.TapDifference();
        }
        _stage.Win();
    }

    /// <summary>Collects the coins if the win has filled the chest.</summary>
    private void Collect()
    {
        if (_stage.Screen != "CollectCoinsFromBox") return;
        Game.Tap("Buttons/Collect");
        Game.StepSeconds(4);
    }

    /// <summary>Completes the daily challenge for all past days of this month.</summary>
    private void WinMonth()
    {
        var today = DailyChallengeTimeManager.Today;
        for (int day = 1; day < today.Day; day++) _stage.Get<DailyChallengeController>().Data.UpdateProgressForDay(today.AddDays(day - today.Day), 1);
    }

    /// <summary>Clicks the first button with this text.</summary>
    private void Click(string words)
    {
        var button = Game.App.Root.AllBelow<Control>().Find(control => control.Node.AllBelow<Text>().Exists(text => text.Content == words)
            && Game.App.Input.NodeAt(control.Node.ToScreen(control.Node.Rect.Middle))?.IsWithin(control.Node) == true);
        Game.TapAt(button?.Node is { } node ? node.ToScreen(node.Rect.Middle) : throw new InvalidOperationException($"There is no button with the text '{words}'."));
    }

    private static HttpResponseMessage Give(byte[] content) => new(System.Net.HttpStatusCode.OK) { Content = new ByteArrayContent(content) };

    /// <summary>Drops the next piece in a wrong place.</summary>
    private void Misplace()
    {
        _pieces.Carry(NextPiece, _pieces.HandFor(NextPiece) + _pieces.Way(200, -100));
        _pieces.LetGo();
    }

    private void Look()
    {
        string screen = _stage.Screen;
        if (screen != _screen) Say("screen", _screen = screen);
        var rows = View.Rows(Game.App);
        var known = _views.GetValueOrDefault(screen, []);
        // A popup has the same name as the screen below it, so compare only when at least half of the rows match.
        if (known.Intersect(rows).Count() < rows.Count / 2) known = [];
        foreach (string row in rows.Except(known)) _story.Append("  ").Append(row).Append('\n');
        foreach (string row in known.Except(rows)) Say("gone", row);
        _views[screen] = rows;
        if (_ears is { Heard.Count: > 0 } ears)
        {
            Say("heard", View.Count(ears.Heard));
            ears.Heard.Clear();
        }
        var saved = ReadSaved();
        if (_saved.Count == 0) Say("saved", string.Join(", ", saved.OrderBy(static value => value.Key, StringComparer.Ordinal).Select(static value => $"{value.Key} {Shorten(value.Value, 12)}")));
        else foreach (string key in saved.Keys.Union(_saved.Keys).Order(StringComparer.Ordinal))
        {
            string then = _saved.GetValueOrDefault(key, ""), now = saved.GetValueOrDefault(key, "");
            if (then != now) Say("saved", key + " " + Change(then, now));
        }
        _saved = saved;
        var events = _stage.Events;
        // Sort the events, because their order depends on the computer's speed.
        foreach (string sent in events.Skip(_events).Order(StringComparer.Ordinal))
            if (!Unsteady().IsMatch(sent)) Say("sent", OfTheStart().Replace(sent, "…"));
        _events = events.Count;
        foreach (string error in _log.Errors.Skip(_complaints)) Say("ERROR", error);
        _complaints = _log.Errors.Count();
    }

    private void Say(string what, string text) => _story.Append("  ").Append(what).Append(": ").Append(text.ReplaceLineEndings("\\")).Append('\n');

    private Dictionary<string, string> ReadSaved()
    {
        // Save now, because recent changes are written with a delay.
        Game.App.Preferences.Save();
        string file = Path.Combine(_stage.Folder, "preferences.json");
        if (!File.Exists(file)) return [];
        using var json = JsonDocument.Parse(File.ReadAllBytes(file));
        return json.RootElement.EnumerateObject().Where(static entry => !Unsteady().IsMatch(entry.Name))
            .ToDictionary(static entry => entry.Name[2..], static entry => Dated().Replace(entry.Value.ToString(), "(date)"));
    }

    /// <summary>Returns only the part that differs, with a few characters before it.</summary>
    private static string Change(string then, string now)
    {
        const int around = 12, most = 70;
        int same = 0, end = 0, least = Math.Min(then.Length, now.Length);
        while (same < least && then[same] == now[same]) same++;
        while (end < least - same && then[^(end + 1)] == now[^(end + 1)]) end++;
        int from = Math.Max(0, same - around);
        return $"{Part(then)} → {Part(now)}";

        string Part(string text)
        {
            return (from > 0 ? "…" : "") + Shorten(text[from..(text.Length - end)], most);
        }
    }

    private static string Shorten(string text, int most) => text.Length > most ? text[..most] + '…' : text;

    /// <summary>Matches the saved values and events that depend on the art, the computer or the order of downloads.</summary>
    [GeneratedRegex("^#|[Dd]ownload|ResourceManager|CacheManager|LevelVersionData|device\\.(running|app|quid)|SlotsSingleRequest|SlotsUserToken|g_levels_on_device|^liveops_state |liveops_state_|^tdg_request|SegmentController|^i:TimeIn.*Tutorial_0$")]
    private static partial Regex Unsteady();

    /// <summary>Matches the seconds in events that are counted from the start of the game or of the day.</summary>
    [GeneratedRegex("(?<=^tdg_.*(time_1s|allotted_time)\":)\\d+")]
    private static partial Regex OfTheStart();

    /// <summary>Matches dates and timestamps, which differ between computers and runs.</summary>
    [GeneratedRegex("20\\d\\d-\\d\\d-\\d\\dT[\\d:.]+(Z|\\+00:00)|-8584\\d{15}|20\\d{12}|17\\d{8}")]
    private static partial Regex Dated();
}
