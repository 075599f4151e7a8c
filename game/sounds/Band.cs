namespace Vantrel.Game;

/// <summary>
/// Plays what is written. A line is made of notes and their lengths in eighths: "F#5:3 E5 -:4" is a long F sharp, a
/// short E and a rest; "D4+F#4" sounds together. Bar lines are for the reader. A line starts again until the piece is full.
/// </summary>
sealed class Band(double beatsPerMinute, int bars, bool loops = true)
{
    const double Ring = 0.3;

    readonly double eighth = 30 / beatsPerMinute;
    readonly Mixdown sound = new(bars * 240 / beatsPerMinute, loops);
    readonly Dictionary<(Func<double, double, Wave>, string, int), Wave> notes = [];
    readonly Random random = new(1);

    public Band Play(Func<double, double, Wave> instrument, string line, double gain, double side = 0)
    {
        var written = line.Split([' ', '|', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        for (int at = 0; at < bars * 8; )
            foreach (var word in written)
            {
                var (names, length) = word.Split(':') is [var before, var number] ? (before, int.Parse(number)) : (word, 1);
                if (names != "-")
                    foreach (var name in names.Split('+')) Strike(Note(instrument, name, length), at, gain, side);
                at += length;
            }
        return this;
    }

    /// <summary>A pattern of sixteenths: "x" is loud, "o" soft, all else silent.</summary>
    public Band Beat(Wave drum, string pattern, double gain, double side = 0)
    {
        for (int i = 0; i < bars * 16; i++)
            if (pattern[i % pattern.Length] is 'x' or 'o')
                Strike(drum, i / 2.0, pattern[i % pattern.Length] == 'x' ? gain : gain * 0.5, side);
        return this;
    }

    public Clip Finish(double peak) => sound.InRoom(1.7, 0.16, 3000).Finish(peak);

    // nobody plays like a machine
    void Strike(Wave note, double at, double gain, double side) =>
        sound.Add(note, at * eighth + 0.008 * random.NextDouble(), gain * (0.85 + 0.3 * random.NextDouble()), side);

    Wave Note(Func<double, double, Wave> instrument, string name, int length) =>
        notes.TryGetValue((instrument, name, length), out var note) ? note
            : notes[(instrument, name, length)] = instrument(Notes.Hz(name), length * eighth + Ring);
}
