namespace Vantrel.Core.Tests;

public class CaptainedMatchTests
{
    /// <summary>
    /// Creates a match page as the game receives it from a server: a new copy each time, read from JSON.
    /// </summary>
    public static MatchViewPage CreatePage(string type, int seed)
    {
        var match = TestMatch.CreateFiveOverMatch();
        match.Type = type;
        match.HasElixir = type == "";
        match.PlayersPerSide = type == Match.Aimed ? 11 : 6;
        return Json.CreateFromJson<MatchViewPage>(
            new MatchViewPage
            {
                Match = match,
                Seed = seed,
                FiveOverMatchCount = seed % 5,
                ManagerLevel = seed % 7,
            }.EncodeToJson()
        );
    }

    /// <summary>
    /// Plays a match with random decisions. These include changing the aggression, using the elixir, and toggling the
    /// wheel's automatic mode between balls.
    /// </summary>
    public static List<MatchAnswer> PlayRandomly(CaptainedMatch match, Dice dice)
    {
        var answers = new List<MatchAnswer>();
        while (match.TakeNextEvent() is { } step)
        {
            var decision = TestCaptain.RandomAnswer(step, match.Match, dice);
            if (step.Runs == BallOutcome.Roulette)
                decision = WheelStop.CreateAnswer(pointerAngle: 2000 * dice.NextSingle(), sector: dice.Next(0, 9));
            if (step.Runs == BallOutcome.ManagerBats)
                decision = ManagerBall.CreateAnswer((BattingSide)dice.Next(-1, 2), late: dice.NextSingle() - .5f);

            if (step.IsBall())
            {
                match.ResolveBall(step, decision);
                match.ApplyEvent(step);
            }

            if (dice.Chance(.2f))
                match.SetAggression(dice.Next(0, 5));
            if (dice.Chance(.3f))
                match.UseElixir();
            match.Wheel?.IsAutoModeEnabled = dice.Chance(.2f);
            answers.Add(match.Answer(step, decision));
        }
        Assert.True(match.HasEnded);
        return answers;
    }

    /// <summary>The type of matches that have no special rules.</summary>
    const string Ordinary = "";

    /// <summary>60 matches of each type, with the seed of their dice.</summary>
    public static TheoryData<string, int> MatchesOfEachType
    {
        get
        {
            var matches = new TheoryData<string, int>();
            foreach (string type in new[] { Ordinary, Match.Roulette, Match.Aimed, Match.Chase })
                for (int seed = 1; seed <= 60; seed++)
                    matches.Add(type, seed);
            return matches;
        }
    }

    /// <summary>The server replays each match from the manager's answers, to check its result.</summary>
    [Theory, MemberData(nameof(MatchesOfEachType))]
    public void Replaying_the_managers_answers_gives_the_same_match(string type, int seed)
    {
        var playedMatch = new CaptainedMatch(CreatePage(type, seed));
        var answers = PlayRandomly(playedMatch, new Dice((ulong)seed));

        var replayedMatch = new CaptainedMatch(CreatePage(type, seed));
        int replayedSteps = replayedMatch.Replay(SendToServer(answers)).Count();

        Assert.Equal(answers.Count, replayedSteps);
        Assert.True(replayedMatch.HasEnded);
        Assert.Equal(playedMatch.Match.EncodeToJson(), replayedMatch.Match.EncodeToJson());
    }

    /// <summary>Returns the answers as the server reads them from the game's request.</summary>
    static MatchAnswers SendToServer(List<MatchAnswer> answers) =>
        Json.CreateFromJson<MatchAnswers>(new MatchAnswers { Given = answers }.EncodeToJson(brief: true));

    /// <summary>The elixir makes a batsman stronger. It is ready after four balls, but not all matches have one.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void Elixir_adds_a_star_only_in_a_match_that_has_it(bool hasElixir, int extraStars)
    {
        var match = StartBatting(hasElixir);
        PlayBalls(match, 4);

        match.UseElixir();

        Assert.Equal(extraStars, match.Match.Striker!.ElixirBoost);
    }

    /// <summary>Starts a match in which the opponent has already batted.</summary>
    static CaptainedMatch StartBatting(bool hasElixir)
    {
        var page = CreatePage(Ordinary, seed: 1);
        page.Match.HasElixir = hasElixir;
        page.Match.TourFirstInnings = new() { IsManagerBattingSecond = true };
        return new(page);
    }

    static void PlayBalls(CaptainedMatch match, int count)
    {
        while (match.Match.SecondInnings.TotalBalls < count)
        {
            var step = match.TakeNextEvent()!;
            if (step.IsBall())
                match.ApplyEvent(step);
            match.Answer(step, decision: null);
        }
    }
}
