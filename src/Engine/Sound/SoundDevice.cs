using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>The computer's sound output. It requests mixed samples when it needs more.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private readonly Sound _sound;
    private readonly GCHandle _self;
    private float[] _mix = new float[8192];
    private SDL_AudioStream* _stream;

    private SoundDevice(Sound sound)
    {
        _sound = sound;
        _self = GCHandle.Alloc(this);
    }

    /// <summary>Opens the default sound device. Returns null and logs a warning when there is none.</summary>
    public static SoundDevice? TryOpen(Sound sound)
    {
        var device = new SoundDevice(sound);
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Sound.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            device._stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fetch, GCHandle.ToIntPtr(device._self));
        if (device._stream != null && SDL_ResumeAudioStreamDevice(device._stream)) return device;
        Log.Warn($"No sound device can be used ({SDL_GetError()}); the program runs without sound.");
        device.Dispose();
        return null;
    }

    public void Dispose()
    {
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fetch(nint self, SDL_AudioStream* stream, int missing, int total)
    {
        if (missing <= 0 || GCHandle.FromIntPtr(self).Target is not SoundDevice device) return;
        int samples = (missing / sizeof(float) + 1) & ~1;
        if (device._mix.Length < samples) device._mix = new float[samples];
        try
        {
            device._sound.Mix(device._mix.AsSpan(0, samples));
        }
        catch (Exception e)
        {
            // An exception must not leave this callback, because it runs on a thread of the SDL library.
            Log.Error("Mixing the sounds failed; they are silent for a moment.", e);
        }
        fixed (float* mix = device._mix) SDL_PutAudioStreamData(stream, (nint)mix, samples * sizeof(float));
    }
}
