using SDL;
using static SDL.SDL_Keycode;

namespace Vantrel.Stage;

/// <summary>Translates the window system's keyboard events into the screen's.</summary>
static class KeyTranslator
{
    public static KeyPress Translate(in SDL_KeyboardEvent key) =>
        Translate(key.key, key.mod, OperatingSystem.IsMacOS()) with
        {
            IsHeld = key.repeat,
        };

    public static KeyPress Translate(SDL_Keycode code, SDL_Keymod modifiers, bool isMac)
    {
        var key = ToKey(code);
        bool hasShift = (modifiers & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        bool hasAlt = (modifiers & SDL_Keymod.SDL_KMOD_ALT) != 0;
        // Control with Alt is AltGr, which types characters. On a Mac, Command replaces Control, except with Tab,
        // because Command-Tab belongs to the system
        var commandKey = isMac && key != Key.Tab ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        bool hasCommand = (modifiers & commandKey) != 0 && !hasAlt;
        if (!isMac && FindClipboardKey(code, hasShift, hasCommand) is { } clipboardKey)
            return new(clipboardKey, Command: true);
        return new(key, hasShift, hasCommand, GetCaretStep(key, hasCommand, hasAlt, isMac));
    }

    /// <summary>
    /// Returns the letter that copies, pastes or cuts with Control, if the key is an older shortcut for the same.
    /// </summary>
    static Key? FindClipboardKey(SDL_Keycode code, bool hasShift, bool hasControl) =>
        (code, hasShift, hasControl) switch
        {
            (SDLK_INSERT, false, true) => Key.C,
            (SDLK_INSERT, true, false) => Key.V,
            (SDLK_DELETE, true, false) => Key.X,
            _ => null,
        };

    static CaretStep GetCaretStep(Key key, bool hasCommand, bool hasAlt, bool isMac)
    {
        bool movesOrDeletes = key is >= Key.Backspace and <= Key.Down;
        if (!movesOrDeletes)
            return CaretStep.Letter;
        if (hasCommand)
            return isMac ? CaretStep.Line : CaretStep.NextWord;
        return hasAlt && isMac ? CaretStep.Word : CaretStep.Letter;
    }

    static Key ToKey(SDL_Keycode key) =>
        key switch
        {
            SDLK_RETURN or SDLK_KP_ENTER => Key.Enter,
            SDLK_ESCAPE or SDLK_AC_BACK => Key.Escape,
            SDLK_TAB or SDLK_LEFT_TAB => Key.Tab,
            SDLK_SPACE => Key.Space,
            SDLK_BACKSPACE => Key.Backspace,
            SDLK_DELETE => Key.Delete,
            SDLK_LEFT => Key.Left,
            SDLK_RIGHT => Key.Right,
            SDLK_UP => Key.Up,
            SDLK_DOWN => Key.Down,
            SDLK_HOME => Key.Home,
            SDLK_END => Key.End,
            SDLK_PAGEUP => Key.PageUp,
            SDLK_PAGEDOWN => Key.PageDown,
            >= SDLK_A and <= SDLK_Z => Key.A + (int)(key - SDLK_A),
            SDLK_F2 => Key.F2,
            SDLK_F6 => Key.F6,
            _ => Key.Other,
        };

    /// <summary>Whether the key switches between full screen and window: F11, or Enter with Alt.</summary>
    public static bool IsFullScreenKey(in SDL_KeyboardEvent key)
    {
        bool hasAlt = (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        bool isAltEnter = hasAlt && ToKey(key.key) == Key.Enter;
        return !key.repeat && (key.key == SDLK_F11 || isAltEnter);
    }

    /// <summary>
    /// Whether a key repeats while it is held down. Enter, Escape and Space don't, since they would press a button
    /// twice.
    /// </summary>
    public static bool CanRepeat(Key key) => key is not (Key.Enter or Key.Escape or Key.Space);
}
