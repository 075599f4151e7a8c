/*
 * Makes the reward sounds in two ways: the coins are struck tones placed by hand in a Mixdown, and
 * the fanfares are short lines played by a Band that doesn't loop. In a fanfare each line must
 * fill the bars exactly, or Play starts it again over the ending.
 */
namespace Vantrel.Game;

/// <summary>What is won, found and reached.</summary>
static class RewardSounds
{
    public static Clip Coin() => new Mixdown(0.6)
        .Add(Clink(Notes.Hz("A6")), gain: 0.7)
        .Add(Clink(Notes.Hz("D7")), at: 0.055)
        .InRoom(0.6, 0.06)
        .Finish(0.13);

    public static Clip Coins()
    {
        var random = new Random(41);
        var shower = new Mixdown(2);
        Wave[] coins = [.. new[] { "D6", "F#6", "A6", "B6", "D7", "E7" }.Select(note => Clink(Notes.Hz(note)))];
        // The gaps widen as the shower thins out: 0.02 to 0.07 s at first, with about 0.05 s more
        // near the end. The last coin starts before 1.4 s and lasts 0.4 s, so it fits into the 2
        // s.
        for (double at = 0; at < 1.4; at += 0.02 + 0.05 * random.NextDouble() + 0.04 * at)
            shower.Add(coins[random.Next(coins.Length)], at, 0.4 + 0.6 * random.NextDouble(), random.NextDouble() * 1.4 - 0.7);
        return shower.InRoom(0.8, 0.08).Finish(0.16);
    }

    /// <summary>
    /// An eighth is 0.1 s here. Five notes, two rests and a chord of 17 make 24 eighths, which is
    /// three bars.
    /// </summary>
    public static Clip LevelUp() => new Band(300, bars: 3, loops: false)
        .Play(Instruments.Bell, "D4 F#4 A4 D5 F#5 - - D4+A4+F#5+A5+D6:17", 0.6)
        .Play(Instruments.Pad, "-:4 D3+A3+F#4:20", 0.2)
        .Finish(0.2);

    /// <summary>The lid rises, what is inside glows, and there it is.</summary>
    public static Clip KitOpening() => new Band(350, bars: 5, loops: false)
        .Play(Instruments.Bell, "A3 D4 E4 F#4 A4 B4 D5 E5 F#5 A5 - - - D4+A4+D5+F#5+A5:27", 0.5)
        .Play(Instruments.Pad, "D3+A3:12 - D3+A3+D4+F#4:27", 0.25)
        .Finish(0.28);

    /// <summary>A match is won. It stands alone: the music waits until it is over.</summary>
    public static Clip Victory() => new Band(150, bars: 3, loops: false)
        .Play(Instruments.SteelPan, "A4 A4 D5:2 F#5:2 E5 F#5 | A5:3 F#5:3 B5:2 | A5:8", 0.5)
        .Play(Instruments.Marimba, "F#4 F#4 A4:2 D5:2 C#5 D5 | F#5:3 D5:3 G5:2 | D4+A4+D5+F#5:8", 0.4, side: -0.3)
        .Play(Instruments.Bass, "D2:4 A2:4 | D2:3 B2:3 G2:2 | D2:8", 0.5)
        .Play(Instruments.Pad, "D4+F#4+A4:8 | D4+F#4+A4:6 D4+G4+B4:2 | D4+F#4+A4:8", 0.12)
        .Finish(0.35);

    static Wave Clink(double hz) =>
        Wave.Struck(0.4, hz, new(1, 1, 0.07), new(1.52, 0.5, 0.05), new(2.41, 0.25, 0.03)).LowPass(7000).Fade(0.002, 0.05);
}
