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
        int level = Math.Clamp(points / PointsPerLevel, 0, FormScale.Levels.Count - 1);
        int sessionPoints = Math.Max(
            1,
            pointsPerSession.ElementAtOrDefault(Math.Min(level, pointsPerSession.Count - 1))
        );
        bool isHighest = level == FormScale.Levels.Count - 1 && points <= maxPoints;
        return new(
            FormScale.Levels[level],
            points >= maxPoints ? null : FormScale.At(level + 1),
            (level + 1) * PointsPerLevel > maxPoints,
            points >= maxPoints,
            points % PointsPerLevel / sessionPoints,
            PointsPerLevel / sessionPoints,
            isHighest ? 1 + points % PointsPerLevel / ClubRules.FitnessLossPerMatch : 0
        );
    }

    public float Progress => IsAtMax ? 1 : Math.Clamp((float)SessionsDone / Math.Max(1, SessionsInLevel), 0, 1);

    /// <summary>
    /// The <see cref="Progress"/> at which the player becomes fit for one more match at the highest level. Null if no
    /// session can achieve that.
    /// </summary>
    public float? NextMatchProgress =>
        (float)Matches * ClubRules.FitnessLossPerMatch / SkillPoints.PerLevel is > 0 and < 1 and var part ? part : null;

    public static SKColor ColorOf(FormLevel level) => Palette.HexToColor(level.GymFitnessColor).Lighter(.12f);
}
