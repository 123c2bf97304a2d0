using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Draws with a graphics card, in the window's OpenGL context.</summary>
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

    /// <summary>Returns false when there is certainly no graphics card, so that OpenGL's large libraries needn't be loaded.</summary>
    /// <remarks>
    /// Linux has a device file for each card that can render; some server cards can only show pictures. In a container without these files,
    /// OpenGL can't use the card either. On other systems OpenGL is always loaded, and the name of its renderer shows whether it uses a card.
    /// </remarks>
    public static bool MayHaveGraphicsCard() =>
        !OperatingSystem.IsLinux() || (Directory.Exists(Cards) && Directory.EnumerateFiles(Cards, "renderD*").Any()) || File.Exists("/dev/nvidiactl")
            || File.Exists("/dev/dxg");

    /// <summary>Sets the pixel format for the window. Call it before the window is created.</summary>
    public static void SetPixelFormat()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>Creates the surface. Returns null when OpenGL can't be used, with the reason, or when there is no graphics card, without one.</summary>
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
            // Old drivers don't support these settings, but their defaults may work.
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
            // Skia's own software rendering is several times faster than OpenGL in software and needs half the memory.
            SDL_GL_DestroyContext(context);
            return null;
        }
        SDL_GL_SetSwapInterval(1);

        // Under X11 an address is returned for any function name, even those of another window system, which Skia would then call.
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
        // Other objects, such as camera pictures, may still hold textures of this context. Abandon it, so that disposing them can't affect the next context.
        _skia.AbandonContext(SDL_GL_MakeCurrent(_window, _context));
        _surface?.Dispose();
        _target?.Dispose();
        _skia.Dispose();
        SDL_GL_DestroyContext(_context);
    }

    /// <summary>Whether OpenGL renders in software.</summary>
    private static bool IsSoftware()
    {
        const uint renderer = 0x1F01;
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        var name = getString == null ? null : Marshal.PtrToStringUTF8(getString(renderer));
        return name == null || Array.Exists(SoftwareRenderers, r => name.Contains(r, StringComparison.OrdinalIgnoreCase));
    }
}
