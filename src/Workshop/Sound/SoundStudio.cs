using System.Security.Cryptography;
using System.Text;
using Twinsight.Workshop.Sound.Score;
using Twinsight.Workshop.Sound.Synth;
using Files = Twinsight.Engine.Files;
using Log = Twinsight.Engine.Log;
using PackedSound = Twinsight.Engine.PackedSound;

namespace Twinsight.Workshop.Sound;

/// <summary>
/// Renders the scores of a folder to sound files: "effects/NAME.wav" and "music/PLAYLIST/ORDER-NAME.wav", or packed ".music". Files that are up to date are
/// skipped.
/// </summary>
public sealed class SoundStudio
{
    private const int EffectRate = 44100;
    private const int MusicRate = 32000;
    private const string IndexFile = "rendered.txt", Packed = ".music";

    private readonly string _outFolder;
    private readonly int _workers;
    private readonly bool _packsMusic;
    private readonly Dictionary<string, string> _rendered = [];

    /// <summary>All clips in the order in which a new player needs them: the effects, then the first piece of each playlist.</summary>
    public IReadOnlyList<ClipScore> Clips { get; }

    /// <param name="workers">The number of cores to use. While the game is visible, it needs some cores itself.</param>
    /// <param name="packsMusic">Whether music is packed to a tenth of its size, for players' disks. Other programs can't play packed files.</param>
    public SoundStudio(string scoreFolder, string outFolder, int workers, bool packsMusic = false)
    {
        (_outFolder, _packsMusic) = (outFolder, packsMusic);
        _workers = workers;
        foreach (string line in ReadIndex())
        {
            if (line.Split(' ', 2) is [var fingerprint, var file] && !file.Contains("..") && !Path.IsPathRooted(file))
                _rendered[file] = fingerprint;
        }
        var clips = new List<ClipScore>();
        foreach (string path in Directory.GetFiles(scoreFolder, "*.effects").Order(StringComparer.Ordinal)) AddEffects(path, clips);
        MusicScore[] pieces = [.. Directory.GetFiles(scoreFolder, "*.music").Select(ReadMusic)];
        foreach (var piece in pieces.OrderBy(piece => piece.Order).ThenByDescending(piece => piece.Playlist, StringComparer.Ordinal))
            clips.Add(CreateMusicClip(piece, File.ReadAllText(Path.Combine(scoreFolder, piece.Name + ".music"))));
        Clips = clips;
    }

    /// <summary>Renders all clips that aren't up to date, and returns their number.</summary>
    public int RenderAll()
    {
        ClipScore[] stale = [.. Clips.Where(clip => !IsUpToDate(clip))];
        Parallel.ForEach(stale.Where(clip => !clip.IsMusic), new ParallelOptions { MaxDegreeOfParallelism = _workers },
            clip => Write(clip, new ParallelOptions { MaxDegreeOfParallelism = 1 }));
        DeleteObsoleteFiles();
        SaveIndex();
        foreach (var piece in stale.Where(clip => clip.IsMusic)) Render(piece);
        return stale.Length;
    }

    /// <summary>Renders a clip. Returns false if it was already up to date.</summary>
    /// <param name="stop">Cancels the work.</param>
    public bool Render(ClipScore clip, CancellationToken stop = default)
    {
        if (IsUpToDate(clip)) return false;
        Write(clip, new ParallelOptions { MaxDegreeOfParallelism = _workers, CancellationToken = stop });
        SaveIndex();
        if (clip.IsMusic) CollectGarbage(stop);
        return true;
    }

    /// <summary>Deletes the files of scores that no longer exist, so that no playlist contains an old piece.</summary>
    public void DeleteObsoleteFiles()
    {
        foreach (string file in _rendered.Keys.Except(Clips.Select(clip => clip.File)).ToList())
        {
            if (Files.TryDelete(Path.Combine(_outFolder, file))) _rendered.Remove(file);
        }
    }

    /// <summary>Reads a rendered clip from a WAV file or a packed one.</summary>
    public static Clip ReadFile(string path)
    {
        if (Path.GetExtension(path) != Packed) return WavFile.Read(path);
        var packed = PackedSound.Read(File.ReadAllBytes(path));
        var samples = packed.Unpack();
        var clip = new Clip(packed.Rate, new Samples(packed.Frames), new Samples(packed.Frames));
        Span<float> left = clip.Left.Span, right = clip.Right.Span;
        for (int i = 0; i < packed.Frames; i++) (left[i], right[i]) = (samples[i * 2], samples[i * 2 + 1]);
        return clip;
    }

    public string PathOf(ClipScore clip) => Path.Combine(_outFolder, clip.File);

    public static MusicScore ReadMusic(string path) => MusicReader.Read(Path.GetFileNameWithoutExtension(path), File.ReadAllText(path));

    /// <summary>Renders a piece. <paramref name="part"/> is the name of the only part to render; null renders all.</summary>
    public static Clip Play(MusicScore score, ParallelOptions? work = null, string? part = null)
    {
        var notes = ScoreArranger.Arrange(score);
        var performance = new MusicPerformance(score, notes);
        var strokes = performance.Strokes;
        if (part != null) strokes = [.. strokes.Where((_, i) => score.Parts[notes[i].Part].Name == part)];
        return new Mixdown(MusicRate, 2.2, work ?? new ParallelOptions()).Render(strokes, performance.Seconds, loops: true);
    }

    private bool IsUpToDate(ClipScore clip) =>
        _rendered.TryGetValue(clip.File, out string? fingerprint) && fingerprint == clip.Fingerprint && File.Exists(PathOf(clip));

    private void Write(ClipScore clip, ParallelOptions work)
    {
        string path = PathOf(clip);
        Directory.CreateDirectory(Path.GetDirectoryName(path) ?? _outFolder);
        using var sound = clip.Render(work);
        if (Path.GetExtension(path) == Packed) WritePacked(path, sound, work.CancellationToken);
        else WavFile.Write(path, sound);
        lock (_rendered)
            _rendered[clip.File] = clip.Fingerprint;
    }

    /// <summary>Collects the 70 MB of garbage that a piece leaves, in the background, before the next piece needs as much.</summary>
    private static void CollectGarbage(CancellationToken stop)
    {
        const int tries = 50, milliseconds = 20;
        long last = Collected();
        GC.Collect(2, GCCollectionMode.Forced, blocking: false);
        for (int i = 0; i < tries && Collected() == last; i++) stop.WaitHandle.WaitOne(milliseconds);

        static long Collected() => GC.GetGCMemoryInfo(GCKind.Background).Index;
    }

    private static void WritePacked(string path, Clip clip, CancellationToken stop)
    {
        File.WriteAllBytes(path + ".part", PackedSound.Pack(clip.Left.Span, clip.Right.Span, clip.Rate, stop));
        File.Move(path + ".part", path, overwrite: true);
    }

    /// <summary>Reads the list of clips that an earlier run has rendered. If it is unreadable, all clips are rendered again.</summary>
    private string[] ReadIndex()
    {
        string path = Path.Combine(_outFolder, IndexFile);
        try
        {
            return File.Exists(path) ? File.ReadAllLines(path) : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The list of sounds can't be read, so all sounds are rendered again. ({e.Message})");
            return [];
        }
    }

    private void SaveIndex()
    {
        string path = Path.Combine(_outFolder, IndexFile);
        File.WriteAllLines(path + ".part", _rendered.Select(entry => $"{entry.Value} {entry.Key}").Order(StringComparer.Ordinal));
        File.Move(path + ".part", path, overwrite: true);
    }

    private static void AddEffects(string path, List<ClipScore> clips)
    {
        string text = File.ReadAllText(path);
        foreach (var effect in EffectReader.Read(Path.GetFileNameWithoutExtension(path), text))
        {
            clips.Add(new ClipScore(effect.Name, $"effects/{effect.Name}.wav", Fingerprint(effect.Name, text), null, effect.Loops, work =>
            {
                var clip = new Mixdown(EffectRate, effect.Room, work).Render(effect.Strokes, effect.Seconds, effect.Loops);
                Mastering.Finish(clip, Mastering.EffectLoudness + effect.Level, effect.Loops, work.CancellationToken);
                return clip;
            }));
        }
    }

    private ClipScore CreateMusicClip(MusicScore piece, string text) =>
        new(piece.Title, $"music/{piece.Playlist}/{piece.Order}-{piece.Name}{(_packsMusic ? Packed : ".wav")}", Fingerprint(piece.Name, text), piece.Playlist, true, work =>
        {
            var clip = Play(piece, work);
            Mastering.Finish(clip, Mastering.MusicLoudness, loops: true, work.CancellationToken);
            return clip;
        });

    /// <summary>Returns a hash of the score and of the code that plays it, so that a change of either renders the clip again.</summary>
    private static string Fingerprint(string name, string text) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{SourceVersion.Sound} {name} {text}")))[..24];
}
