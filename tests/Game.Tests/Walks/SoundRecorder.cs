/*
 * Registers a sound for each effect named in the sound folder, then compares per frame how many
 * instances of each are playing with the frame before, so that starts end up in Heard until the
 * caller clears it.
 */
namespace Twinsight.Game.Tests.Walks;

/// <summary>Records the names of all sounds that are played.</summary>
internal sealed class SoundRecorder : Component
{
    private static readonly string[] Names = [.. Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "sound"), "*.effects").Order(StringComparer.Ordinal)
        .SelectMany(File.ReadLines).Where(static line => line.StartsWith("effect ", StringComparison.Ordinal)).Select(static line => line.Split(' ')[1])];

    /// <summary>
    /// Shares its indexes with Names and holds the counts of the previous frame.
    /// </summary>
    private readonly int[] _playing = new int[Names.Length];

    /// <summary>The sounds that were played since the list was last cleared.</summary>
    public List<string> Heard { get; } = [];

    public static SoundRecorder Open()
    {
        var clip = new AudioClipModel { AudioClip = Clip.Create(new float[400], 8000) };
        PlaybackController.AddSettings(new SoundEngineSettingsDynamic([.. Names.Select(name => new SoundModel(name, clip))], [], 1));
        var node = new Node(nameof(SoundRecorder));
        node.KeepBetweenScenes();
        return node.Add(new SoundRecorder());
    }

    protected override void OnLateUpdate()
    {
        for (int i = 0; i < Names.Length; i++)
        {
            int playing = PlaybackController.SoundMute ? 0 : PlaybackController.GetPlayingSounds(Names[i]);
            // Only a rise counts: from 1 to 3 adds the name twice, from 3 to 1 adds nothing. While
            // muted, the count is 0.
            for (int more = playing - _playing[i]; more > 0; more--) Heard.Add(Names[i]);
            _playing[i] = playing;
        }
    }
}
