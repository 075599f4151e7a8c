namespace Vantrel.Game.Tests;

public class GymFitnessTests
{
    static readonly int[] units = [200, 40, 10, 4];

    [Theory]
    [InlineData(0, "Hopeless", 0, 5)]
    [InlineData(1990, "Poor", 24, 25)]
    [InlineData(2030, "Unreliable", 3, 100)]
    [InlineData(3996, "Decent", 249, 250)]
    [InlineData(7000, "Superb", 0, 250)]
    public void Gym_sessions_are_counted_within_a_fitness_level(int points, string level, int done, int of)
    {
        var fitness = GymFitness.For(points, units, maxPoints: 6000);
        Assert.Equal((level, done, of), (fitness.Level.Name, fitness.SessionsDone, fitness.SessionsInLevel));
    }

    [Theory]
    [InlineData(4999, 4999, true, 1, 0)]
    [InlineData(5200, 4999, true, 1, 0)]
    [InlineData(5999, 5999, true, 1, 3)]
    [InlineData(5400, 5999, false, .4f, 1)]
    public void Gym_scale_shows_how_many_matches_the_highest_fitness_level_lasts(
        int points,
        int most,
        bool isFull,
        float part,
        int matches
    )
    {
        var fitness = GymFitness.For(points, units, most);
        Assert.Equal((null, isFull, part, matches), (fitness.Next, fitness.IsAtMax, fitness.Progress, fitness.Matches));
    }
}
