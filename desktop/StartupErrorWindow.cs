namespace Vantrel.Desktop;

/// <summary>
/// Shows in a window why the game can't start, since managers who start it from a menu see no console.
/// </summary>
static class StartupErrorWindow
{
    static readonly WindowPlacement size = new(450, 800);

    public static void Show(string message)
    {
        try
        {
            var screen = new Screen();
            using var window = new Window(screen, "Vantrel", size) { PaintBackground = PageBackground.PaintUnlit };
            screen.Add(
                new Node
                {
                    Children =
                    [
                        new DrawnNode((canvas, area) => Arena.Draw(canvas, area, floodlit: true, pitch: false)),
                        BuildContent(message, window.Close),
                    ],
                }
            );
            window.Run();
        }
        catch (WindowException)
        {
            // nothing more to do, because the message has also been written to the console
        }
    }

    static Column BuildContent(string message, Action close) =>
        new()
        {
            Padding = new Inset(Space.Edge, 120, Space.Edge, Space.Edge),
            Children =
            [
                ShinyText.NameOfGame(),
                new Spacer(),
                new AssistantMessage(message, Mood.Sad),
                new Button("Close") { Height = Space.MainButton, Pressed = close },
            ],
        };
}
