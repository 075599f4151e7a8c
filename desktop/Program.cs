/*
 * Reads the options, then prints the help, writes pictures or plays; help wins over pictures. Play
 * holds the user folder while it sets up the screen, preferences, window and machine, and stays in
 * the window's loop until that ends. Expected failures from any of these become one line on the
 * error stream and exit code 1.
 */
using System.Runtime.InteropServices;

namespace Vantrel.Desktop;

static class Program
{
    const int IconSize = 128;
    const float TroubleSeconds = 12;

    static int Main(string[] words)
    {
        try
        {
            var options = Options.Read(words);
            if (options.AsksForHelp) Console.WriteLine(Options.Help);
            else if (options.Pictures is { } folder) new Gallery().WritePictures(folder, options.PictureNames, Console.WriteLine);
            else Play(options);
            return 0;
        }
        catch (Exception e) when (e is FormatException or WindowException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    static void Play(Options options)
    {
        // Declared first and so released last, after the machine, window and preferences that
        // depend on the folder have been disposed of.
        using var folder = UserFolder.Hold(options.Folder) ?? throw new IOException("Vantrel is already running");
        var screen = new Screen();
        using var preferences = new StoredPreferences(folder.Path, Tell);
        screen.Failed += Console.Error.WriteLine;
        using var window = new Window(screen, "Vantrel", options.Size ?? WindowPlace.From(preferences), options.Gl)
        {
            Ground = Backdrop.PaintGround,
        };
        window.SetIcon(IconSize, canvas => ProgramIcon.Paint(canvas, IconSize));
        window.Moved += place => place.SaveTo(preferences);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);

        if (options.Measures) screen.Run(async () =>
        {
            await Measurement.Run(screen);
            window.Close();
        });
        // The gallery needs no game, so no server is started for it either.
        using var machine = options.Gallery ? null : new Machine(folder.Path, preferences, options.Server, window.Close);
        if (machine == null) screen.Add(new FirstPage());
        else
        {
            window.MayClose = machine.Game.mayQuit;
            screen.Add(machine.Game);
            screen.Guarded(() => machine.Game.gotoLandingPage());
        }
        window.Run();

        // Before the game is on the screen there is nothing to show a toast, and the trouble
        // appears on the console alone.
        void Tell(string trouble)
        {
            Console.Error.WriteLine(trouble);
            screen.Post(() => screen.FindDeep<GameManager>()?.showToast(trouble, TroubleSeconds));
        }

        void Close(PosixSignalContext signal)
        {
            // Without this the signal would end the process at once, and nothing in Play would be
            // disposed of. The handler runs on another thread, hence the post.
            signal.Cancel = true;
            screen.Post(window.Close);
        }
    }
}
