/*
 * Shows a sound as a card with its name and waveform, and plays or stops it on a click. Put
 * assembles the card and connects its button to Toggle, while OnUpdate advances the waveform
 * during playback. The field `_startedAt` holds the start time and also tells whether the card is
 * playing: a negative value means that it is not.
 */
using Twinsight.Workshop.Sound;
using Twinsight.Workshop.Sound.Measure;

namespace Twinsight.Desktop;

/// <summary>A card that plays a sound when it is clicked, and stops it on the next click.</summary>
internal sealed class SoundCell : Component
{
    private const float Edge = 10, Line = 18;

    private readonly GameSounds _sounds;
    private readonly ClipScore _score;
    private readonly Waveform _wave;
    private double _startedAt = -1;

    private SoundCell(GameSounds sounds, ClipScore score, Waveform wave) => (_sounds, _score, _wave) = (sounds, score, wave);

    public static SoundCell Put(Node parent, GameSounds sounds, ClipScore score, float left, float top, float width, float height)
    {
        var card = Cards.Card(parent, 14).At(left, top, width, height).Node;
        card.Name = score.Name;
        var name = Labels.Caption(card, Words.Plain(score.Name)).At(Edge, 6, width - 2 * Edge, Line);
        (name.Wraps, name.MinFontSize) = (false, 8);
        // A card 41 high leaves 41 - 18 - 14 = 9 for the wave, and one 62 high leaves 30.
        var wave = new Node("Wave", card).At(Edge, 6 + Line, width - 2 * Edge, height - Line - 14)
            .Add(new Waveform(score.IsMusic ? Tone.VioletText : Tone.CoralText));
        var cell = card.Add(new SoundCell(sounds, score, wave));
        card.Add(new Button { Colors = new ControlColors { Hovered = new(0xF6, 0xF2, 0xF6) } }).Clicked += cell.Toggle;
        return cell;
    }

    protected override void OnCreate()
    {
        _sounds.SoundLoaded += ShowWaveform;
        // A sound that was loaded before this card existed may not be announced again, so ask for
        // it once.
        if (_sounds.ModelOf(_score).AudioClip != null) ShowWaveform(_score);
    }

    protected override void OnDestroy()
    {
        _sounds.SoundLoaded -= ShowWaveform;
        PlaybackController.StopAllSounds(_score.Name);
    }

    protected override void OnUpdate()
    {
        if (_startedAt < 0 || _sounds.ModelOf(_score).AudioClip is not { } clip) return;
        // A clip of length 12 that started 3 ago gives 0.25.
        _wave.Progress = (float)((App.Current.Clock.RealNow - _startedAt) / clip.Length);
    }

    private void Toggle()
    {
        // Read this before ResetProgress clears it; otherwise the second click would start the
        // sound again instead of stopping it.
        bool wasPlaying = _startedAt >= 0;
        PlaybackController.StopAllSounds(_score.Name);
        ResetProgress();
        if (wasPlaying || _sounds.ModelOf(_score).AudioClip == null) return;
        _startedAt = App.Current.Clock.RealNow;
        PlaybackController.PlaySound(_score.Name, 0, 1, ResetProgress);
    }

    private void ResetProgress() => (_startedAt, _wave.Progress) = (-1, 0);

    private void ShowWaveform(ClipScore made)
    {
        // The event also reports the sounds of other cards.
        if (made != _score) return;
        // One bar for each step of 5: a wave 112 wide gets 22 bars.
        int bars = (int)(_wave.Node.Width / Waveform.Step);
        var app = App.Current;
        app.Workers.Run(() =>
        {
            var peaks = WaveformPeaks.Of(SoundStudio.ReadFile(_sounds.FileOf(_score)), bars);
            // The file is read on a worker, but the drawing is changed on the main thread.
            app.MainThread.Post(() => _wave.Peaks = peaks);
        });
    }
}
