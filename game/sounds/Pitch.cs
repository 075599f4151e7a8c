namespace Vantrel.Game;

/// <summary>Notes by name. All that the game plays is in D major, so that nothing clashes with the music.</summary>
static class Pitch
{
    /// <summary>The frequency of a note such as "A4", "F#5" or "Bb3".</summary>
    public static double Of(string note)
    {
        int step = "C D EF G A B".IndexOf(note[0]) + (note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0);
        return 440 * Math.Pow(2, (note[^1] - '4') + (step - 9) / 12.0);
    }
}
