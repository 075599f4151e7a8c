namespace Vantrel.Game;

/// <summary>A player's fitness in terms of gym sessions: his level, the next one, and how many of the sessions between them are done.</summary>
/// <param name="IsNextLocked">Whether the next level is out of reach for everybody in the club.</param>
/// <param name="IsAtMax">Whether the player can't get fitter.</param>
/// <param name="Matches">How many more matches the player can play at the highest level. 0 if he isn't there, or is above the club's maximum.</param>
public readonly record struct GymFitness(FormLevel Level, FormLevel? Next, bool IsNextLocked, bool IsAtMax, int SessionsDone, int SessionsInLevel, int Matches)
{
    /// <param name="units">The points that a session adds, by level.</param>
    /// <param name="most">The maximum number of points that players of the club can reach.</param>
    public static GymFitness For(int points, IReadOnlyList<int> units, int most)
    {
        const int OfALevel = SkillPoints.PerLevel;
        int level = Math.Clamp(points / OfALevel, 0, FormScale.Levels.Count - 1),
            unit = Math.Max(1, units.ElementAtOrDefault(Math.Min(level, units.Count - 1)));
        bool isHighest = level == FormScale.Levels.Count - 1 && points <= most;
        return new(
            FormScale.Levels[level], points >= most ? null : FormScale.At(level + 1), (level + 1) * OfALevel > most, points >= most,
            points % OfALevel / unit, OfALevel / unit, isHighest ? 1 + points % OfALevel / ClubRules.FitnessLossPerMatch : 0);
    }

    public float Progress => IsAtMax ? 1 : Math.Clamp((float)SessionsDone / Math.Max(1, SessionsInLevel), 0, 1);

    /// <summary>The progress from which the player can play one more match at the highest level, or null if sessions don't get him there.</summary>
    public float? NextMatchProgress => (float)Matches * ClubRules.FitnessLossPerMatch / SkillPoints.PerLevel is > 0 and < 1 and var part ? part : null;

    public static SKColor ColorOf(FormLevel level) => Palette.HexToColor(level.GymFitnessColor).Lighter(.12f);
}
