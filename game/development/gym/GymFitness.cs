namespace Vantrel.Game;

/// <summary>
/// A player's fitness, counted in gym sessions: his level, the next level, and how many of the sessions between them
/// are done.
/// </summary>
/// <param name="IsNextLocked">Whether the next level is out of reach for everybody in the club.</param>
/// <param name="IsAtMax">Whether the player can't get fitter.</param>
/// <param name="Matches">How many more matches the player can play at the highest level. 0 if he isn't at that level,
/// or is above the club's maximum.</param>
public readonly record struct GymFitness(
    FormLevel Level,
    FormLevel? Next,
    bool IsNextLocked,
    bool IsAtMax,
    int SessionsDone,
    int SessionsInLevel,
    int Matches
)
{
    /// <param name="pointsPerSession">The number of points that a session adds at each level.</param>
    /// <param name="maxPoints">The maximum number of points that the club's players can reach.</param>
    public static GymFitness For(int points, IReadOnlyList<int> pointsPerSession, int maxPoints)
    {
        const int PointsPerLevel = SkillPoints.PerLevel;
        int highestLevel = FormScale.Levels.Count - 1;
        int level = Math.Clamp(points / PointsPerLevel, 0, highestLevel);
        int pointsInLevel = points % PointsPerLevel;

        // the last known gain also holds for the levels above it
        int lastKnownLevel = Math.Min(level, pointsPerSession.Count - 1);
        int sessionPoints = Math.Max(1, pointsPerSession.ElementAtOrDefault(lastKnownLevel));

        bool isAtMax = points >= maxPoints;
        bool isAtHighestLevel = level == highestLevel && points <= maxPoints;
        // the match that takes the player below the highest level counts too, because he begins it at that level
        int matchesAtHighestLevel = 1 + pointsInLevel / ClubRules.FitnessLossPerMatch;
        return new(
            Level: FormScale.Levels[level],
            Next: isAtMax ? null : FormScale.GetLevel(level + 1),
            IsNextLocked: (level + 1) * PointsPerLevel > maxPoints,
            IsAtMax: isAtMax,
            SessionsDone: pointsInLevel / sessionPoints,
            SessionsInLevel: PointsPerLevel / sessionPoints,
            Matches: isAtHighestLevel ? matchesAtHighestLevel : 0
        );
    }

    public float Progress => IsAtMax ? 1 : Math.Clamp((float)SessionsDone / Math.Max(1, SessionsInLevel), 0, 1);

    /// <summary>
    /// The <see cref="Progress"/> at which the player becomes fit for one more match at the highest level. Null if no
    /// session can achieve that.
    /// </summary>
    public float? NextMatchProgress
    {
        get
        {
            float progress = (float)Matches * ClubRules.FitnessLossPerMatch / SkillPoints.PerLevel;
            return progress is > 0 and < 1 ? progress : null;
        }
    }

    public static SKColor ColorOf(FormLevel level) => Palette.HexToColor(level.GymFitnessColor).Lighten(.12f);
}
