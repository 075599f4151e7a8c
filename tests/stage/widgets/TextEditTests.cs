/*
 * Checks editing in a text field: keys, undo, limits on input, wrapping, mouse selection, composed
 * text and the caret. Open places a focused field in the top left corner, and Do turns a short
 * script into typing and key presses that go to the focus. The tests then compare the text, or the
 * position of TextArea, which follows the caret.
 */
namespace Vantrel.Stage.Tests;

public class TextEditTests
{
    sealed class Field : TextEdit
    {
        protected override void Draw(SKCanvas canvas) => DrawText(canvas);
    }

    readonly Screen screen = new();

    Field Open(Field field)
    {
        (field.Width, field.Anchor) = (300, default(SKPoint));
        screen.Add(field);
        screen.Step(0);
        screen.Focus.Set(field);
        return field;
    }

    /// <summary>Keys such as "ctrl+A" and, in quotes, text.</summary>
    void Do(string keys)
    {
        // Spaces separate the keys, so a typed space is written as an underscore. In "shift+Left"
        // the last part is the key and the others are modifiers. An unknown key name throws.
        foreach (string key in keys.Split(' '))
        {
            var parts = key.Split('+');
            if (key[0] == '\'') screen.Focus.Type(key.Trim('\'').Replace('_', ' '));
            else screen.Focus.Press(new(Enum.Parse<Key>(parts[^1]), parts.Contains("shift"), parts.Contains("ctrl")));
        }
    }

    /// <summary>
    /// Typing in a row is undone as one step, but a space begins a new one: "abc" and " de" are two
    /// steps, so two undos and a redo give "abc". Backspace and Delete remove a whole visible
    /// character, such as the family emoji or a letter with its accent. Left moves by sight: at the
    /// end of Arabic text the caret is already leftmost, so X is added at the end.
    /// </summary>
    [Theory]
    [InlineData("'Royals' Left Left Backspace 'X' Home 'The_' End Delete", "The RoyXls")]
    [InlineData("'one_two__three' ctrl+Left ctrl+Left 'X' ctrl+Backspace ctrl+Delete", "one three")]
    [InlineData("'one_two' shift+Left shift+Left 'en' ctrl+A ctrl+C End ctrl+V", "one tenone ten")]
    [InlineData("'abc' ctrl+A ctrl+X 'x' ctrl+V ctrl+V", "xabcabc")]
    [InlineData("'abc' 'd' ctrl+A Left 'x' shift+End Delete ctrl+Z ctrl+Z ctrl+Z", "")]
    [InlineData("'abc' '_' 'd' 'e' ctrl+Z ctrl+Z ctrl+Y", "abc")]
    [InlineData("'a👨‍👩‍👧e\u0301षि' Backspace Backspace Left 'x' Delete Delete", "ax")]
    [InlineData("'شاهد' Left 'X' Home 'Y'", "YشاهدX")]
    public void Keys_write_move_select_and_take_back(string keys, string text)
    {
        var field = Open(new Field());
        string told = "";
        field.Changed = now => told = now;
        Do(keys);
        Assert.Equal(text, field.Text);
        Assert.Equal(text, told);
    }

    [Fact]
    public void What_is_typed_after_the_game_has_set_the_text_can_be_undone()
    {
        var field = Open(new Field());
        Do("'abc'");
        // Undo must return to this text, not to the "abc" typed before it.
        field.Text = "xyz";
        Do("'d' ctrl+Z");
        Assert.Equal("xyz", field.Text);
    }

    [Fact]
    public void Only_what_is_allowed_gets_in()
    {
        var bid = Open(new Field { Digits = true, Limit = 5 });
        // The comma and the letter are dropped, the Devanagari zero becomes 0, and of the last
        // four digits just two fit into the limit of 5.
        Do("'1,5a' '०' '2345'");
        Assert.Equal("15023", bid.Text);

        var name = Open(new Field { Limit = 4 });
        // The line break of two characters becomes one space, and so does the tab. That fills the
        // limit of 4, so nothing of the emoji gets in.
        screen.Clipboard.Text = "a\r\nb\t👨‍👩‍👧";
        Do("ctrl+V");
        Assert.Equal("a b ", name.Text);

        var password = Open(new Field { Secret = true });
        // Neither copying nor cutting works on a secret field, so the text stays too.
        Do("'pass' ctrl+A ctrl+C ctrl+X");
        Assert.Equal("pass", password.Text);
        Assert.DoesNotContain("pass", screen.Clipboard.Text);
    }

    [Fact]
    public void Lines_wrap_and_the_caret_keeps_its_column_and_stays_in_sight()
    {
        var field = Open(new Field { Lines = 3 });
        // Going up twice passes the short line "ab" but keeps the column from the last line, so X
        // lands at the end of "here" and not after two letters.
        Do("'wide_world_of_cricket_is_here' Enter 'ab' Enter 'last_line_of_it' Up Up 'X' Down 'Y' Home 'Z'");
        Assert.Equal("wide world of cricket is hereX\nZabY\nlast line of it", field.Text);
        for (int i = 0; i < 9; i++) Do("Enter");
        Assert.True(field.OnScreen.Contains(field.TextArea));
        Assert.InRange(field.TextArea.Bottom, field.H * .7f, field.H);
        Do("ctrl+Home");
        Assert.InRange(field.TextArea.Top, 0, field.H * .3f);
        // The wheel may move the caret out of sight, unlike the keys.
        screen.Pointer.Wheel(new(50, 50), -50);
        Assert.True(field.TextArea.Bottom < 0);
    }

    [Fact]
    public void The_mouse_selects_letters_words_and_all()
    {
        var field = Open(new Field { Text = "one two three" });
        screen.Drag(new(16, 30), new(290, 30));
        Do("'X'");
        Assert.Equal("X", field.Text);

        field.Text = "one two three";
        // Puts the caret behind the first letter of "two", which gives a point inside that word to
        // tap.
        Do("Home ctrl+Right Right");
        var middle = new SKPoint(field.TextArea.MidX, field.TextArea.MidY);
        // The pause keeps earlier clicks from counting towards the double click.
        screen.Step(1);
        screen.Tap(middle);
        screen.Tap(middle);
        Do("'2'");
        Assert.Equal("one 2 three", field.Text);
        screen.Step(1);
        for (int i = 0; i < 3; i++) screen.Tap(middle);
        Do("Delete");
        Assert.Equal("", field.Text);
    }

    [Fact]
    public void Composed_text_is_seen_but_only_counts_when_it_is_done()
    {
        var field = Open(new Field { Text = "ab" });
        Do("Left");
        float before = field.TextArea.Left;
        // The caret moves behind the composed letters although Text doesn't contain them yet.
        screen.Focus.Compose("nihon");
        Assert.Equal("ab", field.Text);
        Assert.True(field.TextArea.Left > before + 40);
        screen.Focus.Compose("");
        screen.Focus.Type("日本");
        Assert.Equal("a日本b", field.Text);
    }

    [Fact]
    public void A_long_text_scrolls_and_the_caret_blinks_without_keeping_the_screen_busy()
    {
        var field = Open(new Field());
        for (int i = 0; i < 20; i++) Do("'Lions_'");
        // The 140 letters are far wider than the field, so it scrolls to keep the caret near its
        // right edge.
        Assert.InRange(field.TextArea.Left, 200, 290);
        screen.Rest();

        screen.Step(.6f);
        // A blink redraws just a narrow strip. Between blinks the screen isn't busy but knows when
        // the next is due, and without focus nothing is due.
        Assert.True(Assert.Single(screen.TakeTouched()).Width < 10);
        Assert.False(screen.Busy);
        Assert.InRange(screen.Time.UntilDue!.Value, .3, .6);
        screen.Focus.Set(null);
        screen.Rest();
        Assert.Null(screen.Time.UntilDue);
    }

    [Fact]
    public void Enter_belongs_to_the_field_only_if_it_wants_it()
    {
        int sent = 0, entered = 0;
        screen.Add(new Block { Height = 50, IsDefault = true, Pressed = () => sent++ });
        var field = Open(new Field());
        // Without an Entered handler, Enter goes on to the default button. With one, the button no
        // longer gets it.
        Do("Enter");
        field.Entered = () => entered++;
        Do("Enter");
        Assert.Equal((1, 1), (sent, entered));
    }
}
