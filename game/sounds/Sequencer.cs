namespace Vantrel.Game;

/// <summary>
/// Turns written notes into sound. Each line is repeated to fill the bars for which it is played. Lengths are in eighth
/// notes: "F#5:3 E5 -:4" is a long F sharp, a short E and a rest; the notes of "D4+F#4" sound together. Bar lines have
/// no effect.
/// </summary>
/// <param name="chords">The roots of the chords, one for each bar. They are repeated if there are more bars.</param>
/// <param name="loops">False to let the last notes ring out after the end.</param>
sealed class Sequencer(double beatsPerMinute, int bars, string chords = "D", bool loops = true)
{
    const double RingOutSeconds = 2;

    readonly double eighth = 30 / beatsPerMinute;
    readonly int[] roots = [.. SplitNotes(chords).Select(Notes.Step)];
    readonly Mixdown sound = new(bars * 240 / beatsPerMinute + (loops ? 0 : RingOutSeconds), loops);
    readonly Dictionary<(Func<double, double, Wave>, string, int), Wave> notes = [];
    readonly Random random = new(1);

    /// <summary>Plays notes by their names.</summary>
    public Sequencer Play(
        Func<double, double, Wave> instrument,
        string line,
        double gain,
        double side = 0,
        int from = 0,
        int to = int.MaxValue
    ) => Play(instrument, line, (name, _) => name, gain, side, from, to);

    /// <summary>
    /// Plays a line that follows the chords. It is written in steps of the scale, with the chord's root as 1: "1 5 8
    /// 10" climbs up the chord.
    /// </summary>
    /// <param name="octave">The octave of the roots.</param>
    public Sequencer PlayFromRoot(
        Func<double, double, Wave> instrument,
        int octave,
        string line,
        double gain,
        double side = 0,
        int from = 0,
        int to = int.MaxValue
    ) =>
        Play(
            instrument,
            line,
            (step, bar) => Notes.NameAbove(octave, roots[bar % roots.Length] + int.Parse(step) - 1),
            gain,
            side,
            from,
            to
        );

    /// <summary>
    /// Plays a line that is written as for <see cref="PlayFromRoot"/>, but keeps all notes within one octave, so that
    /// each chord is as close to the last as possible.
    /// </summary>
    /// <param name="octave">The octave whose A is the lowest note.</param>
    public Sequencer PlayChords(
        Func<double, double, Wave> instrument,
        int octave,
        string line,
        double gain,
        double side = 0,
        int from = 0,
        int to = int.MaxValue
    ) =>
        Play(
            instrument,
            line,
            (step, bar) => Notes.NameAbove(octave, 4 + (roots[bar % roots.Length] + int.Parse(step) + 2) % 7),
            gain,
            side,
            from,
            to
        );

    /// <summary>Plays a pattern of sixteenths: "x" is loud, "o" soft, everything else silent.</summary>
    public Sequencer PlayDrum(
        Wave drum,
        string pattern,
        double gain,
        double side = 0,
        int from = 0,
        int to = int.MaxValue
    )
    {
        for (int i = from * 16; i < Math.Min(bars, to) * 16; i++)
            if (pattern[i % pattern.Length] is 'x' or 'o')
                AddNote(drum, i / 2.0, pattern[i % pattern.Length] == 'x' ? gain : gain * 0.5, side);
        return this;
    }

    public Mixdown AddReverb(double seconds = 1.7, double echo = 0.16) => sound.AddReverb(seconds, echo, 3000);

    Sequencer Play(
        Func<double, double, Wave> instrument,
        string line,
        Func<string, int, string> read,
        double gain,
        double side,
        int from,
        int to
    )
    {
        var written = SplitNotes(line);
        for (int at = from * 8, end = Math.Min(bars, to) * 8; at < end; )
            foreach (var word in written)
            {
                var (names, length) = word.Split(':') is [var before, var number]
                    ? (before, int.Parse(number))
                    : (word, 1);
                if (names != "-" && at < end)
                    foreach (var name in names.Split('+'))
                        AddNote(GetNote(instrument, read(name, at / 8), length), at, gain, side);
                at += length;
            }
        return this;
    }

    // varies timing and loudness a little, since nobody plays like a machine
    void AddNote(Wave note, double at, double gain, double side) =>
        sound.Add(note, at * eighth + 0.008 * random.NextDouble(), gain * (0.85 + 0.3 * random.NextDouble()), side);

    Wave GetNote(Func<double, double, Wave> instrument, string name, int length) =>
        notes.TryGetValue((instrument, name, length), out var note)
            ? note
            : notes[(instrument, name, length)] = instrument(Notes.Hz(name), length * eighth);

    static string[] SplitNotes(string text) =>
        text.Split([' ', '|', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
}
