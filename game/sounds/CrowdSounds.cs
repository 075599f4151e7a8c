/*
 * Synthesizes the crowd by giving each voice a buzz at a random pitch, passing it through Mouth to
 * make it a vowel, and scattering it over a Mixdown in time, loudness and side. Murmur strings
 * short syllables into endless talk, while Cheer and Groan place long calls through Seat, and
 * Cheer adds distant breath and applause. One seeded Random is handed through each sound, so the
 * order of draws matters: one draw more or less changes all that follows.
 */
namespace Vantrel.Game;

/// <summary>The stands: many single voices and hands, each a little different, in a wide stadium.</summary>
static class CrowdSounds
{
    /// <summary>Where a mouth rings for a vowel.</summary>
    readonly record struct Vowel(double First, double Second, double Third);

    static readonly Vowel ah = new(760, 1250, 2600), oh = new(450, 850, 2500), eh = new(560, 1750, 2500);
    /// <summary>
    /// Must stay below ah, oh and eh: static fields are set in the order they are written, and
    /// above them it would copy vowels that are still all zero.
    /// </summary>
    static readonly Vowel[] talk = [ah, oh, eh, new(330, 2100, 2900), new(350, 700, 2400), new(500, 1450, 2450)];

    /// <summary>Talk in the stands, for as long as a match lasts.</summary>
    public static Clip Murmur()
    {
        const double Length = 16;
        var random = new Random(11);
        var crowd = new Mixdown(Length, loops: true);
        for (int person = 0; person < 14; person++)
        {
            double hz = Between(random, 95, 230), size = Between(random, 0.9, 1.15);
            var syllables = new Wave[9];
            for (int i = 0; i < syllables.Length; i++)
            {
                // The pitch slides evenly over the syllable: 200 Hz with a fall of -0.25 ends at
                // 150 Hz, and a positive fall rises.
                double length = Between(random, 0.12, 0.3), pitch = hz * Between(random, 0.9, 1.2), fall = Between(random, -0.25, 0.1);
                syllables[i] = Mouth(Wave.Buzz(length, time => pitch * (1 + fall * time / length)), talk[random.Next(talk.Length)], size)
                    .LowPass(2500).Fade(0.04, 0.08);
            }
            // each voice is heard from several seats at once
            for (int seat = 0; seat < 4; seat++)
            {
                double side = Between(random, -0.9, 0.9), gain = Between(random, 0.3, 1);
                // One turn in nine is a pause instead of a syllable. The loop's own step comes on
                // top of it, so the silence adds 0.53 to 2.3 s. The nine syllables are made once
                // per person and reused by all four seats.
                for (double at = random.NextDouble() * 0.2; at < Length; at += Between(random, 0.13, 0.3))
                    if (random.Next(9) == 0) at += Between(random, 0.4, 2);
                    else crowd.Add(syllables[random.Next(syllables.Length)], at, gain * Between(random, 0.5, 1), side);
            }
        }
        return crowd.InRoom(1.6, 0.6, 1800).Finish(0.05);
    }

    public static Clip CheerForFour() => Cheer(seconds: 3.2, voices: 20, seed: 21).Finish(0.2);
    public static Clip CheerForSix() => Cheer(seconds: 4.8, voices: 36, seed: 22).Finish(0.33);
    public static Clip CheerForWicket() => Cheer(seconds: 3.8, voices: 26, seed: 23).Finish(0.25);

    public static Clip Groan()
    {
        var random = new Random(31);
        var crowd = new Mixdown(2.6);
        for (int i = 0; i < 24; i++)
        {
            double hz = Between(random, 130, 300), length = Between(random, 0.9, 1.7);
            // As Smooth goes from 0 to 1, the voice sinks from 1.12 to 0.77 of its pitch: 200 Hz
            // starts at 224 and ends at 154.
            var voice = Wave.Buzz(length, time => hz * (1.12 - 0.35 * Wave.Smooth(time / length)));
            Seat(crowd, random, Mouth(voice, oh, Between(random, 0.9, 1.15)).Fade(0.15, length * 0.6), within: 0.35);
        }
        return crowd.InRoom(1.6, 0.5, 2500).Finish(0.2);
    }

    static Mixdown Cheer(double seconds, int voices, int seed)
    {
        var random = new Random(seed);
        var crowd = new Mixdown(seconds);
        for (int i = 0; i < voices; i++)
        {
            double hz = Between(random, 170, 420), length = Between(random, 0.35, 0.75) * seconds, wobble = Between(random, 3, 6);
            // The call jumps up in the first quarter of a second, then sags by 15% until its end,
            // with a tremble of 1.2% on top.
            var voice = Wave.Buzz(length, time =>
                hz * (0.85 + 0.2 * Wave.Smooth(time / 0.25) - 0.15 * time / length + 0.012 * Math.Sin(wobble * Math.Tau * time)));
            Seat(crowd, random, Mouth(voice, random.Next(4) == 0 ? eh : ah, Between(random, 0.9, 1.2)).Fade(0.12, length * 0.6), within: 0.5);
        }
        // the breath of all those too far away to be heard one by one
        foreach (var side in new[] { -0.8, 0.8 })
            crowd.Add(Mouth(Wave.Noise(seconds, random.Next()).LowPass(1200), ah, 1).Fade(0.4, seconds * 0.75), gain: voices * 0.24, side: side);
        // Multiplies before it divides, as these are whole numbers: 20 voices bring 30 people,
        // where 3 / 2 alone would be 1.
        Applaud(crowd, random, seconds, people: voices * 3 / 2);
        return crowd.InRoom(1.8, 0.45, 3000);
    }

    // three of the crowd have the same voice, and don't call at the same moment
    static void Seat(Mixdown crowd, Random random, Wave voice, double within)
    {
        // Squaring the draw crowds the starts towards the beginning: a draw of 0.5 with 0.5 s
        // allowed starts at 0.125 s.
        for (int i = 0; i < 3; i++)
            crowd.Add(voice, Math.Pow(random.NextDouble(), 2) * within, Between(random, 0.3, 1), Between(random, -0.9, 0.9));
    }

    static void Applaud(Mixdown crowd, Random random, double seconds, int people)
    {
        // Ten claps are made once and shared by all the people, who differ in side, loudness and
        // pace.
        var claps = new Wave[10];
        for (int i = 0; i < claps.Length; i++)
            claps[i] = Wave.Noise(0.04, seed: i).Decay(0.004).Band(Between(random, 800, 1500), 1.2).LowPass(4000).Fade(0.001, 0.01);
        for (int person = 0; person < people; person++)
        {
            double side = Between(random, -0.9, 0.9), gain = Between(random, 0.2, 0.8), pace = Between(random, 0.2, 0.28);
            // The step is jittered by up to 6% so that nobody claps like a clock. Loudness holds
            // for the first eleventh of the sound, then fades to nothing at its end.
            for (double at = Between(random, 0.3, 0.8); at < seconds; at += pace * Between(random, 0.94, 1.06))
                crowd.Add(claps[random.Next(claps.Length)], at, gain * (1 - Wave.Smooth(at / seconds * 1.1 - 0.1)), side);
        }
    }

    // a voice is its throat's buzz, rung by the mouth; a smaller head rings higher
    static Wave Mouth(Wave buzz, Vowel vowel, double size) => buzz.Copy().Band(vowel.First * size, 5)
        .Add(buzz.Copy().Band(vowel.Second * size, 7), gain: 0.9)
        .Add(buzz.Copy().Band(vowel.Third * size, 7), gain: 0.55)
        .Add(buzz.Band(3700 * size, 5), gain: 0.35);

    /// <summary>
    /// Takes exactly one draw; low can come out, high can't.
    /// </summary>
    static double Between(Random random, double low, double high) => low + (high - low) * random.NextDouble();
}
