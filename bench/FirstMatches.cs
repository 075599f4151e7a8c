using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Measures how often new managers win their first ten matches on the ladder, and their matches in the warm-up cup.
/// They play the cup after their first ladder match, as the game suggests.
/// </summary>
static class FirstMatches
{
    const int Worlds = 4;
    const int Careers = 60;
    const int Matches = 10;

    /// <summary>
    /// The number of chases that a new manager plays first on the ladder. Each has a column of its own in the table.
    /// </summary>
    const int Chases = 2;

    static readonly string[] offers = ["easier", "even", "harder"];

    /// <param name="Error">How precisely the manager stops the wheel: the standard deviation of the time, in
    /// seconds.</param>
    /// <param name="FollowsAdvice">How often the manager follows the advice on how boldly to play, from 0 to 1.</param>
    sealed record Newcomer(string Name, float Error, float FollowsAdvice);

    static readonly Newcomer[] newcomers = [new("blind", 5, 0), new("fair", .12f, .7f), new("good", .05f, 1)];

    /// <param name="Number">The number of the ladder match, starting with 0. The cup's rounds follow with higher
    /// numbers.</param>
    readonly record struct Played(int Number, bool IsWon);

    public static void Run()
    {
        ConsoleTable.Header(
            "won by newcomers, match by match",
            "chase 1",
            "chase 2",
            $"{Chases + 1} to {Matches}",
            "quarter",
            "semi",
            "final"
        );
        foreach (var newcomer in newcomers)
            for (int offer = 0; offer < offers.Length; offer++)
            {
                var played = Enumerable
                    .Range(1, Worlds)
                    .AsParallel()
                    .SelectMany(seed => Play(newcomer, offer, (ulong)seed))
                    .ToLookup(
                        match => match.Number is >= Chases and < Matches ? Chases : match.Number,
                        match => match.IsWon
                    );
                ConsoleTable.Row(
                    $"{newcomer.Name} hand, {offers[offer]}",
                    [
                        .. played
                            .OrderBy(matches => matches.Key)
                            .Select(matches => $"{matches.Average(isWon => isWon ? 1 : 0):P0}"),
                    ]
                );
            }
    }

    static List<Played> Play(Newcomer newcomer, int offer, ulong seed)
    {
        using var simulation = new SimulatedWorld(seed);
        var world = simulation.World;
        var dice = new Dice(seed);
        var hand = new SimulatedInput(newcomer.Error);
        var all = new List<Played>();
        var ladder = world.MatchKinds.Find<LadderMatches>();
        var cup = world.MatchKinds.Find<WarmUpMatches>();
        var manager = new SimulatedManager(world).Manager;
        for (int career = 0; career < Careers; career++)
        {
            ResetClub(world, manager);
            for (int i = 0; i < Matches; i++)
            {
                if (i == 1)
                    while (cup.IsOpen(manager))
                        all.Add(new(Matches + manager.WarmUp.Won, IsWon(cup.Start(manager))));
                var opponents = world.Ladder.OpponentsOf(
                    manager,
                    wantsOthers: true,
                    ladder.IsChase(manager) ? LineupRules.Eleven : FiveOverSides.Size
                );
                all.Add(new(i, IsWon(world.Ladder.Challenge(manager, opponents[offer].Id))));
            }
        }
        return all;

        bool IsWon(FiveOverMatch match)
        {
            var answers = PlayMatch(world.FiveOverMatches.Begin(match), newcomer, hand, dice);
            world.FiveOvers.Edit(match).OpenedAt -= WorldClock.Hour;
            world.FiveOverMatches.ReportResult(match, answers);
            world.FiveOverMatches.Pay(match);
            return match.IsWon;
        }
    }

    /// <summary>Resets the club, as if its manager had never played.</summary>
    static void ResetClub(World world, Manager manager)
    {
        foreach (var match in world.FiveOverMatches.Of(manager))
        {
            world.PlayedMatches.Remove(world.PlayedMatches[match.Id]);
            world.FiveOvers.Remove(match);
        }
        manager.FiveOvers = new() { Season = world.Calendar.Season };
        manager.WarmUp = new();
        manager.Reputation = Newcomers.Reputation;
        foreach (var player in world.PlayersOf(world.Clubs[manager.ClubId]))
            player.Experience = 0;
    }

    static MatchAnswers PlayMatch(MatchViewPage page, Newcomer newcomer, SimulatedInput hand, Dice dice)
    {
        var captained = new CaptainedMatch(page);
        var answers = new MatchAnswers();
        while (captained.TakeNextEvent() is { } step)
        {
            var decision = step.Runs switch
            {
                BallOutcome.Roulette => hand.StopWheel(captained.Wheel!, step, dice),
                BallOutcome.ManagerBats => ManagerBall.Tap(
                    ManagerBall.SideOf(step),
                    newcomer.Error * (2 * (dice.NextSingle() + dice.NextSingle() + dice.NextSingle()) - 3)
                ),
                _ => step.EventType == EventKind.ChooseAggression ? Tactic() : null,
            };
            if (step.IsBall())
            {
                captained.ResolveBall(step, decision);
                captained.ApplyEvent(step);
                // only managers who follow advice use the elixir, and they wait until it adds two stars
                if (
                    newcomer.FollowsAdvice > 0
                    && page.Match is { HasElixir: true } match
                    && match.GetCurrentInnings().ElixirLevel > 1
                )
                    captained.UseElixir();
            }
            answers.Given.Add(captained.Answer(step, decision));
        }
        return answers;

        NamedValues Tactic()
        {
            int level = dice.Chance(newcomer.FollowsAdvice)
                ? AggressionAdvice.For(page.Match, page.ManagerLevel >= Aggression.ExtremesLevel)
                : dice.Next(Aggression.Defensive, Aggression.Aggressive + 1);
            return page.Match.GetCurrentInnings().IsHomeTeam
                ? Tactics.BattingAnswer(level)
                : Tactics.BowlingAnswer(level);
        }
    }
}
