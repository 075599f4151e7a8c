namespace Vantrel.Server;

/// <summary>The eleven that a club sends out when its manager leaves no orders: how computer managers play.</summary>
static class LineUps
{
    const int Bowlers = 5;

    // who of the five bowls which over: the best open and close, nobody bowls twice running or more than four
    static readonly int[] overs = [0, 1, 0, 1, 2, 3, 2, 3, 4, 2, 4, 3, 4, 2, 4, 3, 0, 1, 0, 1];

    public static MatchOrder Choose(IReadOnlyList<Player> squad)
    {
        var keeper = squad.MaxBy(player => 2 * Fit(player, player.wicket_keeping_stars) + Fit(player, player.batting_stars))!;
        var bowlers = squad.Where(player => player != keeper)
            .OrderByDescending(player => Fit(player, player.bowling_stars)).Take(Bowlers).ToList();
        var batsmen = squad.Where(player => player != keeper && !bowlers.Contains(player))
            .OrderByDescending(player => Fit(player, player.batting_stars)).Take(10 - bowlers.Count);
        Player[] eleven = [.. batsmen.Append(keeper).Concat(bowlers).OrderByDescending(player => Fit(player, player.batting_stars))];
        return new()
        {
            batting_positions = [.. eleven.Select((player, i) => BattingPosition.create(i + 1, player.id))],
            bowling_positions = [.. overs.Select((place, i) => BowlingPosition.create(i + 1, bowlers[place % bowlers.Count].id, null))],
            wicket_keeper_id = keeper.id,
            captain_id = eleven.MaxBy(player => player.getExperienceValue())!.id,
            powerplay_over = 1,
        };
    }

    static float Fit(Player player, float stars) => stars * (1 + (player.form_boost + player.fitness_boost) / 100);
}
