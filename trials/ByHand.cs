using System.Globalization;

namespace Vantrel.Trials;

/// <summary>Lets somebody play by typing a command on each line, and prints after each what is new on the screen.</summary>
sealed class ByHand : Trial
{
    const float SharpnessOfPictures = .75f;

    public override string Question => "What do you want to do? Name one club, then type: help";

    public override void Play(Evening evening)
    {
        var seat = evening.Sit();
        var screen = seat.Screen;
        var read = new HashSet<string>();
        var deeds = new Dictionary<string, Action<string>>
        {
            ["see"] = _ => read.Clear(),
            ["go"] = page => seat.Go(evening.Pages.First(route => route.GetType().Name == page)),
            ["press"] = Press,
            ["key"] = key => screen.Focus.Press(new(Enum.Parse<Key>(key))),
            ["type"] = screen.Focus.Type,
            ["wheel"] = lines => screen.Pointer.Wheel(new(screen.Box.MidX, screen.Box.MidY), Number(lines)),
            ["pass"] = seconds => evening.Pass(Number(seconds)),
            ["picture"] = Paint,
        };
        while (!evening.IsOver && Console.ReadLine()?.Split(' ', 2) is [var word, .. var rest])
        {
            if (!deeds.TryGetValue(word, out var deed))
            {
                Console.WriteLine(string.Join(", ", deeds.Keys));
                continue;
            }
            screen.Guarded(() => deed(rest is [var more] ? more : ""));
            seat.Settle();
            Tell();
        }

        void Press(string words)
        {
            var offered = seat.Hand.Offered.Select(one => one.Deed).FirstOrDefault(deed => deed.Says.Contains(words) || deed.Kind.StartsWith(words));
            if (offered == null || !seat.Hand.Do(offered)) Console.WriteLine($"Nobody can press \"{words}\"");
        }

        void Paint(string file)
        {
            screen.PixelScale = SharpnessOfPictures;
            using var picture = screen.Capture(screen.Seen);
            using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, data.ToArray());
        }

        void Tell()
        {
            var before = read;
            read = [.. Face.TextsOf(screen)];
            Console.WriteLine($"{seat.Game.Page?.Route.GetType().Name} {seat.Popup?.GetType().Name}: {string.Join(" | ", read.Except(before))}");
            foreach (string refusal in seat.Refused) Console.WriteLine($"Refused: {refusal}");
            seat.Refused.Clear();
        }
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
