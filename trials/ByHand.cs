/*
 * Turns lines typed at the console into actions on a game started for the session. Each line is
 * split into a command word and an argument, the word is looked up in a table of delegates, and
 * the delegate runs under the screen's guard. The loop then waits for the game to react and prints
 * the texts that were not there after the previous command, followed by the refusals collected
 * meanwhile. It ends when the session is over or the input runs out.
 */
using System.Globalization;

namespace Vantrel.Trials;

/// <summary>Lets somebody play by typing commands. After each command, prints what is new on the screen.</summary>
sealed class ByHand : Trial
{
    const float SharpnessOfPictures = .75f;

    public override string Question => "What do you want to do? Name one club, then type: help";

    public override void Run(TrialSession session)
    {
        var seat = session.StartGame();
        var screen = seat.Screen;
        var knownTexts = new HashSet<string>();
        var commands = new Dictionary<string, Action<string>>
        {
            ["see"] = _ => knownTexts.Clear(),
            ["go"] = page => seat.Go(session.Pages.First(route => route.GetType().Name == page)),
            ["press"] = Press,
            ["key"] = key => screen.Focus.Press(new(Enum.Parse<Key>(key))),
            ["type"] = screen.Focus.Type,
            ["wheel"] = lines => screen.Pointer.Wheel(new(screen.Bounds.MidX, screen.Bounds.MidY), ParseNumber(lines)),
            ["pass"] = seconds => session.AdvanceTime(ParseNumber(seconds)),
            ["picture"] = SavePicture,
        };
        while (!session.IsOver)
        {
            string? line = Console.ReadLine();
            if (line == null)
                break;
            // The limit of 2 keeps the spaces in the argument: "press Send tips" gives "press" and
            // "Send tips".
            string[] words = line.Split(' ', 2);
            string argument = words.Length > 1 ? words[1] : "";
            // An unknown word lists the commands, and "help" works only because it is unknown too.
            if (!commands.TryGetValue(words[0], out var command))
            {
                Console.WriteLine(string.Join(", ", commands.Keys));
                continue;
            }
            screen.RunGuarded(() => command(argument));
            seat.WaitForReaction();
            PrintNewTexts();
        }

        void Press(string text)
        {
            // a panel has the texts of all its buttons, so the shortest text is that of the button itself
            var matchingAction = seat
                .Input.AvailableActions.Select(available => available.Action)
                .Where(action => action.Text.Contains(text) || action.Kind.StartsWith(text))
                .MinBy(action => action.Text.Length);
            // MinBy returns null if no text matched, and then nothing is performed.
            if (matchingAction == null || !seat.Input.Perform(matchingAction))
                Console.WriteLine($"\"{text}\" can't be pressed");
        }

        void SavePicture(string file)
        {
            screen.PixelScale = SharpnessOfPictures;
            using var picture = screen.Capture(screen.VisibleArea);
            using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, data.ToArray());
        }

        void PrintNewTexts()
        {
            var texts = ScreenReader.TextsOf(screen).ToHashSet();
            string newTexts = string.Join(" | ", texts.Except(knownTexts));
            // Replaces the set instead of adding to it, so a text that goes away and comes back
            // counts as new again.
            knownTexts = texts;
            string? page = seat.Game.Page?.Route.GetType().Name;
            string? popup = seat.Popup?.GetType().Name;
            Console.WriteLine($"{page} {popup}: {newTexts}");
            foreach (string refusal in seat.Refusals)
                Console.WriteLine($"Refused: {refusal}");
            seat.Refusals.Clear();
        }
    }

    /// <summary>
    /// Expects a point as the decimal separator whatever the local culture, so "0.5" is a half
    /// everywhere.
    /// </summary>
    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
