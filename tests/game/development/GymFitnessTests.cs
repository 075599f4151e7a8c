namespace Vantrel.Game.Tests;

/// <summary>Tests how a player's fitness is counted in gym sessions. A fitness level has 1000 points.</summary>
public class GymFitnessTests
{
    /// <summary>The points that a session adds at each level. The last number applies to all higher levels.</summary>
    static readonly int[] pointsPerSession = [200, 40, 10, 4];

    /// <summary>
    /// A level has 1000 points. A session adds 200 of them at the lowest level, 40 at the next, then 10, and then 4.
    /// </summary>
    [Theory]
    [InlineData(0, "Hopeless", 0, 5)]
    [InlineData(1990, "Poor", 24, 25)]
    [InlineData(2030, "Unreliable", 3, 100)]
    [InlineData(3996, "Decent", 249, 250)]
    [InlineData(7000, "Superb", 0, 250)]
    public void Gym_sessions_are_counted_within_a_fitness_level(
        int points,
        string level,
        int sessionsDone,
        int sessionsInLevel
    )
    {
        var fitness = GymFitness.For(points, pointsPerSession, maxPoints: 6000);

        Assert.Equal(level, fitness.Level.Name);
        Assert.Equal(sessionsDone, fitness.SessionsDone);
        Assert.Equal(sessionsInLevel, fitness.SessionsInLevel);
    }

    /// <summary>A match costs 450 points, but the player keeps the highest level until he has less than 5000.</summary>
    [Theory]
    [InlineData(5000, 1)]
    [InlineData(5400, 1)]
    [InlineData(5450, 2)]
    [InlineData(5999, 3)]
    public void Gym_scale_shows_how_many_matches_the_highest_fitness_level_lasts(int points, int matches)
    {
        var fitness = GymFitness.For(points, pointsPerSession, maxPoints: 5999);

        Assert.Equal(matches, fitness.Matches);
    }

    /// <summary>The highest level begins at 5000 points, but the players of new clubs can only reach 4999.</summary>
    [Theory]
    [InlineData(4999, 4999, true, 1)]
    [InlineData(5200, 4999, true, 1)]
    [InlineData(5999, 5999, true, 1)]
    [InlineData(5400, 5999, false, .4f)]
    public void Gym_scale_is_full_once_the_clubs_highest_fitness_is_reached(
        int points,
        int maxPoints,
        bool isAtMax,
        float progress
    )
    {
        var fitness = GymFitness.For(points, pointsPerSession, maxPoints);

        Assert.Equal(isAtMax, fitness.IsAtMax);
        Assert.Equal(progress, fitness.Progress);
        Assert.Null(fitness.Next);
    }

    /// <summary>The highest level begins at 5000 points.</summary>
    [Theory]
    [InlineData(4999)]
    [InlineData(5200)]
    public void Gym_scale_counts_no_matches_if_the_highest_level_is_out_of_reach(int points)
    {
        var fitness = GymFitness.For(points, pointsPerSession, maxPoints: 4999);

        Assert.Equal(0, fitness.Matches);
    }
}
