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
    const int EighthsPerBar = 8;
    const int SixteenthsPerBar = 16;
    const int BeatsPerBar = 4;
    const double RingOutSeconds = 2;
    const string Rest = "-";

    readonly double eighthSeconds = 30 / beatsPerMinute;
    readonly int[] roots = [.. SplitNotes(chords).Select(Notes.GetStep)];
    readonly Mixdown sound = new(bars * BeatsPerBar * 60 / beatsPerMinute + (loops ? 0 : RingOutSeconds), loops);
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
    )
    {
        return Play(instrument, line, GetName, gain, side, from, to);

        string GetName(string step, int bar) => Notes.GetNameAbove(octave, GetStep(step, bar));
    }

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
    )
    {
        return Play(instrument, line, GetName, gain, side, from, to);

        string GetName(string step, int bar)
        {
            int lowestStep = Notes.GetStep("A");
            int stepsAboveLowest = GetStep(step, bar) - lowestStep + Notes.StepsPerOctave;
            return Notes.GetNameAbove(octave, lowestStep + stepsAboveLowest % Notes.StepsPerOctave);
        }
    }

    /// <summary>The position in the scale of a step that is counted from the root of a bar's chord.</summary>
    int GetStep(string stepFromRoot, int bar) => roots[bar % roots.Length] + int.Parse(stepFromRoot) - 1;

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
        int end = Math.Min(bars, to) * SixteenthsPerBar;
        for (int i = from * SixteenthsPerBar; i < end; i++)
        {
            char stroke = pattern[i % pattern.Length];
            if (stroke is 'x' or 'o')
                AddNote(drum, i / 2.0, stroke == 'x' ? gain : gain * 0.5, side);
        }
        return this;
    }

    public Mixdown AddReverb(double seconds = 1.7, double echo = 0.16) => sound.AddReverb(seconds, echo, 3000);

    /// <summary>Plays a line again and again until its last bar is over.</summary>
    /// <param name="getName">Returns the name of a note, given how it is written and the number of its bar.</param>
    Sequencer Play(
        Func<double, double, Wave> instrument,
        string line,
        Func<string, int, string> getName,
        double gain,
        double side,
        int from,
        int to
    )
    {
        var chords = SplitNotes(line);
        int position = from * EighthsPerBar;
        int end = Math.Min(bars, to) * EighthsPerBar;
        while (position < end)
            foreach (string chord in chords)
            {
                var (writtenNotes, length) = ParseChord(chord);
                if (writtenNotes != Rest && position < end)
                    foreach (string writtenNote in writtenNotes.Split('+'))
                    {
                        string name = getName(writtenNote, position / EighthsPerBar);
                        AddNote(GetNote(instrument, name, length), position, gain, side);
                    }
                position += length;
            }
        return this;
    }

    /// <summary>Splits "D4+F#4:3" into the notes and their length, which is 1 unless it is given.</summary>
    static (string Notes, int Length) ParseChord(string chord)
    {
        string[] parts = chord.Split(':');
        return (parts[0], parts.Length > 1 ? int.Parse(parts[1]) : 1);
    }

    /// <summary>Adds a note to the sound, not quite exactly as it is written.</summary>
    /// <param name="position">The start of the note, in eighth notes.</param>
    void AddNote(Wave note, double position, double gain, double side)
    {
        // varies timing and loudness a little, since nobody plays like a machine
        double start = position * eighthSeconds + 0.008 * random.NextDouble();
        double variedGain = gain * (0.85 + 0.3 * random.NextDouble());
        sound.Add(note, start, variedGain, side);
    }

    Wave GetNote(Func<double, double, Wave> instrument, string name, int length)
    {
        if (!notes.TryGetValue((instrument, name, length), out var note))
        {
            note = instrument(Notes.Hz(name), length * eighthSeconds);
            notes[(instrument, name, length)] = note;
        }
        return note;
    }

    static string[] SplitNotes(string text) =>
        text.Split([' ', '|', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
}
