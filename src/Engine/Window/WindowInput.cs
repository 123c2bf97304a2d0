using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Converts SDL's mouse, touch and key events to the engine's events.</summary>
internal sealed class WindowInput(Input input, Screen screen)
{
    // In nanoseconds. A faster second click isn't possible by hand: it comes from a worn mouse button or a window manager that sends clicks twice.
    private const ulong EchoNanoseconds = 50_000_000;

    // In SDL's units. A repeated click is only ignored at the same place: under X11, all clicks made while the program was busy have the same time.
    private const float EchoDistance = 8;

    // The fingers that are down; a finger's index is its pointer number. Free places are null.
    private readonly List<SDL_FingerID?> _fingers = [];
    private bool _mouseDown;
    private SDL_MouseButtonEvent? _mouseUp;

    /// <summary>Handles an event. <paramref name="scale"/> is the number of pixels for each unit of SDL's mouse coordinates.</summary>
    public void Handle(in SDL_Event e, float scale)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.Push(new InputEvent(InputKind.Move, 0, Pixel(e.motion.x, e.motion.y, scale)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT && !IsEcho(e.button):
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT && _mouseDown:
                _mouseDown = e.button.down;
                if (!_mouseDown) _mouseUp = e.button;
                input.Push(new InputEvent(_mouseDown ? InputKind.Down : InputKind.Up, 0, Pixel(e.button.x, e.button.y, scale)));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE when !_mouseDown:
                // The mouse doesn't hover over anything outside the window.
                input.Push(new InputEvent(InputKind.Cancel));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.Push(new InputEvent(InputKind.Wheel, 0, Pixel(e.wheel.mouse_x, e.wheel.mouse_y, scale), new Vector2(e.wheel.x, e.wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                HandleFinger(e.tfinger, e.Type);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Push(new InputEvent(InputKind.Text, Text: e.text.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                input.Push(new InputEvent(InputKind.Compose, Text: e.edit.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when Shortcuts.Find(e.key.key, e.key.mod) is var asked and not Key.None:
                bool shift = (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
                input.Push(new InputEvent(InputKind.KeyDown, Key: asked, Shift: shift));
                // Release the key at once. If the player releases Ctrl first, the release isn't recognized as the same shortcut.
                input.Push(new InputEvent(InputKind.KeyUp, Key: asked, Shift: shift));
                break;
            // Other keys pressed together with these are shortcuts of the operating system.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when (e.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_GUI)) != 0:
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                var key = KeyOf(e.key.key);
                if (key != Key.None)
                    input.Push(new InputEvent(e.key.down ? InputKind.KeyDown : InputKind.KeyUp, Key: key, Shift: (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0));
                break;
        }
    }

    /// <summary>Reports the position of the mouse, which may have moved while the program was in the background.</summary>
    public unsafe void ReportMousePosition(float scale)
    {
        float x, y;
        SDL_GetMouseState(&x, &y);
        input.Push(new InputEvent(InputKind.Move, 0, Pixel(x, y, scale)));
    }

    /// <summary>Forgets all pressed buttons and fingers. Called when the window loses the focus.</summary>
    public void ReleaseAll()
    {
        _mouseDown = false;
        _fingers.Clear();
    }

    private void HandleFinger(in SDL_TouchFingerEvent e, SDL_EventType type)
    {
        int number = _fingers.IndexOf(e.fingerID);
        if (type == SDL_EventType.SDL_EVENT_FINGER_DOWN && number < 0)
        {
            number = _fingers.IndexOf(null);
            if (number < 0)
            {
                number = _fingers.Count;
                _fingers.Add(null);
            }
            _fingers[number] = e.fingerID;
        }
        if (number < 0) return;
        var kind = type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => InputKind.Down,
            SDL_EventType.SDL_EVENT_FINGER_MOTION => InputKind.Move,
            SDL_EventType.SDL_EVENT_FINGER_UP => InputKind.Up,
            _ => InputKind.Cancel,
        };
        if (kind is InputKind.Up or InputKind.Cancel) _fingers[number] = null;
        // SDL gives the position of fingers as a part of the window.
        input.Push(new InputEvent(kind, number, new Vector2(e.x, 1 - e.y) * screen.Size, IsFinger: true));
        // Unlike the mouse, a lifted finger doesn't hover over anything.
        if (kind == InputKind.Up) input.Push(new InputEvent(InputKind.Cancel, number));
    }

    private bool IsEcho(in SDL_MouseButtonEvent press) => _mouseUp is { } up && press.timestamp - up.timestamp < EchoNanoseconds
        && Vector2.Distance(new Vector2(press.x, press.y), new Vector2(up.x, up.y)) < EchoDistance;

    private Vector2 Pixel(float x, float y, float scale) => new(x * scale, screen.Size.Y - y * scale);

    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_TAB or SDL_Keycode.SDLK_LEFT_TAB => Key.Tab,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_PLUS or SDL_Keycode.SDLK_EQUALS or SDL_Keycode.SDLK_KP_PLUS => Key.Plus,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_MINUS or SDL_Keycode.SDLK_KP_MINUS => Key.Minus,
        SDL_Keycode.SDLK_F12 => Key.F12,
        _ => Key.None,
    };
}
