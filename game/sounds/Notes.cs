namespace Vantrel.Game;

/// <summary>Notes by name. All that the game plays is in D major, so that nothing clashes with the music.</summary>
static class Notes
{
    /// <summary>The frequency of a note such as "A4" or "F#5".</summary>
    public static double Hz(string note)
    {
        int step = "C D EF G A B".IndexOf(note[0]) + (note[1] == '#' ? 1 : 0);
        return 440 * Math.Pow(2, (note[^1] - '4') + (step - 9) / 12.0);
    }
}
