/*
 * Turns SDL's input events into calls on the screen's pointer and focus, and carries the screen's
 * state back to the system. Window.TakeEvents passes events to Take; after the screen's step,
 * Follow compares the focused field and the node under the pointer with what it last told SDL, and
 * calls SDL only for differences. Letterbox links the two directions, from window units to the
 * page and back.
 */
using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

/// <summary>Hands the window's mouse, fingers, keys and typed text to the screen.</summary>
sealed unsafe class WindowInput(SDL_Window* window, Screen screen) : IDisposable
{
    readonly Dictionary<SDL_SystemCursor, nint> cursors = [];
    SDL_SystemCursor cursor;
    ITextInput? field;
    SKRect fieldArea;

    /// <summary>
    /// Window.DrawGround renews it with each whole redraw, so that input is converted by the same
    /// letterbox as the picture.
    /// </summary>
    public Letterbox Letterbox { get; set; }

    public void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                screen.Pointer.Down(At(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                screen.Pointer.Move(At(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                screen.Pointer.Up(At(e.button.x, e.button.y));
                // a finger that has gone hovers over nothing
                if (e.button.which == SDL_TOUCH_MOUSEID) screen.Guarded(screen.Pointer.Cancel);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                screen.Pointer.Wheel(At(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y);
                break;
            // With a button held the state isn't 0, so a drag goes on beyond the window's edge.
            // Losing the focus cancels in either case.
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE when SDL_GetMouseState(null, null) == 0:
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                screen.Guarded(screen.Pointer.Cancel);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                var key = Keys.Read(e.key);
                if (!e.key.repeat || Keys.Repeats(key.Key)) screen.Focus.Press(key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                screen.Focus.Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                screen.Focus.Compose(e.edit.GetText() ?? "");
                break;
        }
    }

    /// <summary>Asks the system for text while a field has the focus, and gives the mouse the shape of what lies under it.</summary>
    public void Follow()
    {
        var now = screen.Focus.Node as ITextInput;
        if (now != field)
        {
            if (field != null) SDL_StopTextInput(window);
            // The emptied area makes the next comparison place the new field, even where the old
            // one had the same area.
            if (now != null) SDL_StartTextInput(window);
            (field, fieldArea) = (now, default);
        }
        if (field != null && field.TextArea is var area && area != fieldArea) Place(fieldArea = area);

        var wanted = Shape(screen.Pointer.Over);
        if (wanted == cursor) return;
        // Each shape is made once, when first wanted, and kept until Dispose.
        if (!cursors.TryGetValue(wanted, out nint made)) cursors[wanted] = made = (nint)SDL_CreateSystemCursor(wanted);
        SDL_SetCursor((SDL_Cursor*)made);
        cursor = wanted;
    }

    public void Dispose()
    {
        // Window.Dispose calls this before it quits SDL's video subsystem, to which the cursors
        // belong.
        foreach (nint made in cursors.Values) SDL_DestroyCursor((SDL_Cursor*)made);
    }

    static SDL_SystemCursor Shape(Node? node)
    {
        // The nearest match going up decides. A disabled Pressable is passed over, so an enabled
        // one around it still gives the pointer shape.
        for (; node != null; node = node.Parent)
            if (node is ITextInput) return SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT;
            else if (node is Pressable { Enabled: true }) return SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER;
        return SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT;
    }

    /// <summary>The system counts in units of its own, which can be several pixels wide.</summary>
    SKPoint At(float x, float y)
    {
        // At density 2, the mouse at (100, 50) is on pixel (200, 100), which the letterbox then
        // maps to the page.
        float density = SDL_GetWindowPixelDensity(window);
        return Letterbox.ToScreen(new(x * density, y * density));
    }

    void Place(SKRect area)
    {
        var pixels = Letterbox.ToPixels(area);
        float density = SDL_GetWindowPixelDensity(window);
        // The reverse of At: a left edge at pixel 301 with density 2 becomes 150, as the cast
        // drops the fraction.
        var place = new SDL_Rect { x = (int)(pixels.Left / density), y = (int)(pixels.Top / density), w = (int)(pixels.Width / density), h = (int)(pixels.Height / density) };
        SDL_SetTextInputArea(window, &place, 0);
    }
}
