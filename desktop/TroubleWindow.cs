namespace Vantrel.Desktop;

/// <summary>Shows in a window why the game can't start, since managers who start it from a menu see no console.</summary>
static class TroubleWindow
{
    static readonly WindowPlace size = new(450, 800);

    public static void Show(string trouble)
    {
        try
        {
            var screen = new Screen();
            using var window = new Window(screen, "Vantrel", size) { Ground = Backdrop.PaintGround };
            screen.Add(new Node { Children = [new Drawn((canvas, r) => Arena.Draw(canvas, r, floodlit: true, pitch: false)), Words(trouble, window.Close)] });
            window.Run();
        }
        catch (WindowException)
        {
            // the message has been written to the console
        }
    }

    static Column Words(string trouble, Action close) => new()
    {
        Padding = new Inset(Space.Edge, 120, Space.Edge, Space.Edge),
        Children =
        [
            ShinyText.NameOfGame(),
            new Spacer(),
            new Message(trouble, Mood.Sad),
            new Button("Close") { Height = Space.MainButton, Pressed = close },
        ],
    };
}
