/*
 * Tests TextField through the input that a player would give: keys, mouse, clipboard and input
 * methods. Put builds a field with its line of text and records each Changed event in _heard,
 * which one test also uses for Entered. The tests set the focus, send input through the headless
 * game and compare the content. The last test checks the table of shortcuts directly, without a
 * field.
 */
using SDL;

namespace Twinsight.Engine.Tests.Interface;

public sealed class TextFieldTests : IDisposable
{
    private readonly Headless _game = new(new Vector2(400, 200));
    private readonly Node _canvas = new("Canvas");
    private readonly List<string> _heard = [];

    public TextFieldTests() => _canvas.Add(new Canvas());

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("one two", "Home Delete", "ne two")]
    [InlineData("one two", "Left Left Backspace", "one wo")]
    [InlineData("one two", "WordLeft +Home Delete", "two")]
    [InlineData("one two", "+WordLeft Copy Home Paste", "twoone two")]
    [InlineData("one two", "SelectAll Cut Paste Paste", "one twoone two")]
    [InlineData("one two", "SelectAll Left Delete", "ne two")]
    [InlineData("one two", "SelectAll +Left Backspace", "o")] // the fixed end of the selection stays
    [InlineData("né🦊", "Backspace Backspace", "n")] // Backspace deletes whole characters, also those of several code points
    [InlineData("אבג", "Left Backspace", "אב")] // in right-to-left text the end is at the left
    [InlineData("אבג", "Right Backspace", "אג")]
    [InlineData("", "Backspace Delete Left Right Cut Copy", "")]
    public void Editing_keys_change_the_text(string content, string keys, string expected)
    {
        var field = Put(content);
        _game.App.Input.Focus.Set(field);
        // Setting the focus selects the whole text, so End is needed to start with a bare caret
        // behind the last character.
        _game.Type(Key.End);
        // A plus sign before a key name means that Shift is held. In "WordLeft +Home Delete" the
        // caret goes before "two", the selection then covers "one ", and only "two" is left.
        foreach (var key in keys.Split(' ')) _game.Type(Enum.Parse<Key>(key.TrimStart('+')), shift: key[0] == '+');
        Assert.Equal(expected, field.Content);
    }

    [Fact]
    public void The_mouse_selects_text_and_typing_replaces_it()
    {
        var field = Put("one two three");
        var from = field.Node.ToScreen(new Vector2(field.Node.Rect.Left + 1, 0));
        _game.Drag(from, from + new Vector2(380, 0));
        Assert.Equal("one two three", field.Selection);
        // After this pause, the two taps count as a double click of their own, which selects a
        // word.
        _game.StepSeconds(1);
        _game.TapAt(from + new Vector2(4, 0));
        _game.TapAt(from + new Vector2(4, 0));
        Assert.Equal("one", field.Selection);
        _game.Type("1 +");
        // A single event with the final text means that neither selecting nor the content set in
        // Put raises Changed.
        Assert.Equal(("1 + two three", "1 + two three"), (field.Content, Assert.Single(_heard)));
    }

    [Fact]
    public void A_focused_text_field_gets_all_key_presses()
    {
        int pressed = 0;
        var field = Put("");
        var other = new Node("Other", _canvas).At(10, 100, 100, 40);
        other.Add(new Plate());
        other.Add(new Button { IsMain = true }).Clicked += () => pressed++;
        _game.Tap("Field");
        _game.App.Input.Push(new InputEvent(InputKind.KeyDown, Key: Key.Plus));
        _game.App.Input.Push(new InputEvent(InputKind.KeyDown, Key: Key.Space));
        _game.Step();
        // The field keeps both keys to itself: the game doesn't see Plus, and Space doesn't press
        // the button.
        Assert.Equal((false, 0), (_game.App.Input.WasPressed(Key.Plus), pressed));
        // Nothing listens to Entered yet, so the field lets Enter through to the main button. Once
        // there is a listener, the field keeps it.
        _game.Type(Key.Enter);
        Assert.Equal(1, pressed);
        field.Entered += () => _heard.Add("entered");
        _game.Type(Key.Enter);
        Assert.Equal((1, "entered"), (pressed, Assert.Single(_heard)));
        _game.Type(Key.Tab);
        _game.Type("x");
        Assert.Equal(("", other), (field.Content, _game.App.Input.Focus.Control?.Node));
    }

    [Fact]
    public void An_input_method_shows_its_letters_before_they_are_committed()
    {
        var field = Put("ab");
        _game.App.Input.Focus.Set(field);
        Compose("に");
        Assert.Equal(("", false), (field.Content, field.IsEmpty)); // the composition has replaced the selected text
        _game.Type(Key.Backspace); // handled by the input method, so the field doesn't change
        Compose("にほ");
        _game.Type("日本");
        Assert.Equal("日本", field.Content);
        Compose("ご");
        // An empty composition ends it without committing anything, so the next Backspace reaches
        // the text again.
        Compose("");
        _game.Type(Key.Backspace);
        Assert.Equal("日", field.Content);

        void Compose(string text)
        {
            _game.App.Input.Push(new InputEvent(InputKind.Compose, Text: text));
            _game.Step();
        }
    }

    [Theory]
    [InlineData("12", 12)]
    [InlineData("-3", -3)]
    [InlineData("١٢\n", 12)]
    [InlineData("1.5", 7)]
    [InlineData("x", 7)]
    [InlineData("99999999999", 7)]
    public void A_number_field_accepts_only_numbers(string pasted, int expected)
    {
        var field = Put("7", isNumber: true);
        _game.App.Input.Focus.Set(field);
        _game.App.Device.Clipboard = pasted;
        _game.Type(Key.Paste);
        // The field's 7 is selected and would be replaced. A text that is no whole number, or is
        // above the largest int of 2,147,483,647, is refused as a whole: "1.5" gives neither 1 nor
        // 15.
        Assert.Equal(expected, field.Number);
    }

    [Fact]
    public void A_long_text_scrolls_to_keep_the_caret_in_view()
    {
        var field = Put(new string('m', 200));
        var end = field.Node.ToScreen(new Vector2(field.Node.Rect.Right - 1, 0));
        _game.App.Input.Focus.Set(field);
        _game.Type(Key.Home);
        // A tap hits what is shown, so the field is drawn after each move of the caret and before
        // the tap; the picture itself isn't needed.
        _game.TakePicture().Dispose();
        _game.TapAt(end);
        _game.Type(Key.Backspace);
        _game.Type("|");
        // The bar marks where the tap put the caret. Near the start of 200 letters, it shows that
        // the view had gone back to the beginning.
        Assert.InRange(field.Content.IndexOf('|'), 15, 40);
        _game.Type(Key.End);
        _game.TakePicture().Dispose();
        _game.TapAt(end);
        _game.Type("!");
        Assert.EndsWith("m!", field.Content, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_LCTRL, Key.Paste)]
    [InlineData(SDL_Keycode.SDLK_LEFT, SDL_Keymod.SDL_KMOD_RCTRL, Key.WordLeft)]
    [InlineData(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT, Key.None)] // this combination types a letter on some keyboards
    [InlineData(SDL_Keycode.SDLK_V, SDL_Keymod.SDL_KMOD_NONE, Key.None)]
    public void Key_combinations_map_to_the_usual_shortcuts(SDL_Keycode key, SDL_Keymod held, Key expected)
    {
        // On macOS nothing is checked, because shortcuts there use Command instead of Control.
        if (!OperatingSystem.IsMacOS()) Assert.Equal(expected, Twinsight.Engine.Shortcuts.Find(key, held));
    }

    private TextField Put(string content, bool isNumber = false)
    {
        var node = new Node("Field", _canvas).At(10, 10, 380, 40);
        node.Add(new Plate());
        var line = new Node("Line", node).Stretch().Add(new EditableText());
        var field = node.Add(new TextField(line) { IsNumber = isNumber, Content = content });
        // The listener is added after the content is set, so _heard starts empty.
        field.Changed += _heard.Add;
        _game.Step();
        return field;
    }
}
