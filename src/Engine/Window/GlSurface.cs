using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Draws with the graphics processor, on the window's own OpenGL context.</summary>
internal sealed unsafe class GlSurface : WindowSurface
{
    private const uint Rgba8 = 0x8058;
    private const string Cards = "/dev/dri";

    private static readonly string[] SoftwareRenderers = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "GDI Generic", "Basic Render", "Software"];

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GRContext _skia;
    private readonly delegate* unmanaged<uint> _resetStatus;
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;

    private GlSurface(SDL_Window* window, SDL_GLContextState* context, GRContext skia)
    {
        _window = window;
        _context = context;
        _skia = skia;
        if (SDL_GL_ExtensionSupported("GL_ARB_robustness"))
            _resetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB");
    }

    /// <summary>False where there is certainly no graphics card: then OpenGL's libraries, which are large, need not be loaded at all.</summary>
    /// <remarks>
    /// Linux has a file for every card that can paint; some cards of servers only show pictures. In a container these files
    /// are missing unless the card was let in, and then OpenGL can't reach it either. Other systems always have OpenGL loaded,
    /// and its own name tells whether a card is behind it, also over a remote desktop.
    /// </remarks>
    public static bool MayHaveCard() =>
        !OperatingSystem.IsLinux() || (Directory.Exists(Cards) && Directory.EnumerateFiles(Cards, "renderD*").Any()) || File.Exists("/dev/nvidiactl")
            || File.Exists("/dev/dxg");

    /// <summary>To be called before the window is made: it gets its pixel format from these.</summary>
    public static void ChoosePixels()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>Null, with the reason, when the computer has no OpenGL that can be used; without one when it has no graphics card.</summary>
    public static GlSurface? TryCreate(SDL_Window* window, out string? reason)
    {
        reason = null;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
        var context = SDL_GL_CreateContext(window);
        if (context == null)
        {
            // Old drivers know none of this; what they give by themselves may do.
            SDL_GL_ResetAttributes();
            context = SDL_GL_CreateContext(window);
        }
        if (context == null)
        {
            reason = SDL_GetError();
            return null;
        }
        if (IsSoftware())
        {
            // Skia itself draws several times as quickly on the processor as through OpenGL, and needs half the memory.
            SDL_GL_DestroyContext(context);
            return null;
        }
        SDL_GL_SetSwapInterval(1);

        // Under X11 any name has an address, also those of another window system, which Skia would then call.
        using var calls = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        var skia = calls == null ? null : GRContext.CreateGl(calls);
        if (skia != null) return new GlSurface(window, context, skia);
        SDL_GL_DestroyContext(context);
        reason = "its version is too old";
        return null;
    }

    public override SKCanvas? Begin(int width, int height)
    {
        if (!SDL_GL_MakeCurrent(_window, _context) || _skia.IsAbandoned || (_resetStatus != null && _resetStatus() != 0)) return null;
        if (_surface == null || _target == null || _target.Width != width || _target.Height != height)
        {
            int samples, stencil;
            SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, &samples);
            SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, &stencil);
            _surface?.Dispose();
            _target?.Dispose();
            _target = new GRBackendRenderTarget(width, height, samples, stencil, new GRGlFramebufferInfo(0, Rgba8));
            _surface = SKSurface.Create(_skia, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        return _surface?.Canvas;
    }

    public override bool Present(IReadOnlyList<SKRectI>? parts)
    {
        _skia.Flush();
        return SDL_GL_SwapWindow(_window);
    }

    public override void Dispose()
    {
        // What others still hold of this context, such as a camera's picture, must not reach into the next one when it goes.
        _skia.AbandonContext(SDL_GL_MakeCurrent(_window, _context));
        _surface?.Dispose();
        _target?.Dispose();
        _skia.Dispose();
        SDL_GL_DestroyContext(_context);
    }

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    private static bool IsSoftware()
    {
        const uint renderer = 0x1F01;
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        var name = getString == null ? null : Marshal.PtrToStringUTF8(getString(renderer));
        return name == null || Array.Exists(SoftwareRenderers, r => name.Contains(r, StringComparison.OrdinalIgnoreCase));
    }
}
