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
        var read = new HashSet<string>();
        var commands = new Dictionary<string, Action<string>>
        {
            ["see"] = _ => read.Clear(),
            ["go"] = page => seat.Go(session.Pages.First(route => route.GetType().Name == page)),
            ["press"] = Press,
            ["key"] = key => screen.Focus.Press(new(Enum.Parse<Key>(key))),
            ["type"] = screen.Focus.Type,
            ["wheel"] = lines => screen.Pointer.Wheel(new(screen.Box.MidX, screen.Box.MidY), Number(lines)),
            ["pass"] = seconds => session.AdvanceTime(Number(seconds)),
            ["picture"] = Paint,
        };
        while (!session.IsOver && Console.ReadLine()?.Split(' ', 2) is [var word, .. var rest])
        {
            if (!commands.TryGetValue(word, out var command))
            {
                Console.WriteLine(string.Join(", ", commands.Keys));
                continue;
            }
            screen.RunGuarded(() => command(rest is [var more] ? more : ""));
            seat.WaitForReaction();
            Print();
        }

        void Press(string words)
        {
            var offered = seat
                .Input.AvailableActions.Select(one => one.Action)
                .FirstOrDefault(action => action.Text.Contains(words) || action.Kind.StartsWith(words));
            if (offered == null || !seat.Input.Perform(offered))
                Console.WriteLine($"\"{words}\" can't be pressed");
        }

        void Paint(string file)
        {
            screen.PixelScale = SharpnessOfPictures;
            using var picture = screen.Capture(screen.VisibleArea);
            using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, data.ToArray());
        }

        void Print()
        {
            var before = read;
            read = [.. ScreenReader.TextsOf(screen)];
            Console.WriteLine(
                $"{seat.Game.Page?.Route.GetType().Name} {seat.Popup?.GetType().Name}: {string.Join(" | ", read.Except(before))}"
            );
            foreach (string refusal in seat.Refusals)
                Console.WriteLine($"Refused: {refusal}");
            seat.Refusals.Clear();
        }
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
