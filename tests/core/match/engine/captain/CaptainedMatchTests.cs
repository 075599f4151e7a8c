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

    /// <summary>The server replays each match from the manager's answers, to check its result.</summary>
    [Theory]
    [InlineData(""), InlineData(Match.Roulette), InlineData(Match.Aimed), InlineData(Match.Chase)]
    public void Replaying_the_managers_answers_gives_the_same_match(string type)
    {
        for (int seed = 1; seed <= 60; seed++)
        {
            var playedMatch = new CaptainedMatch(CreatePage(type, seed));
            var answers = PlayRandomly(playedMatch, new Dice((ulong)seed));

            var replayedMatch = new CaptainedMatch(CreatePage(type, seed));
            int replayedSteps = replayedMatch.Replay(SendToServer(answers)).Count();

            Assert.Equal(answers.Count, replayedSteps);
            Assert.True(replayedMatch.HasEnded);
            Assert.Equal(playedMatch.Match.EncodeToJson(), replayedMatch.Match.EncodeToJson());
        }
    }

    /// <summary>Returns the answers as the server reads them from the game's request.</summary>
    static MatchAnswers SendToServer(List<MatchAnswer> answers) =>
        Json.CreateFromJson<MatchAnswers>(new MatchAnswers { Given = answers }.EncodeToJson(brief: true));

    /// <summary>
    /// The elixir makes a batsman stronger. Random decisions include using it, where that is allowed.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData(Match.Roulette, false)]
    [InlineData(Match.Aimed, false)]
    [InlineData(Match.Chase, false)]
    public void Elixir_can_be_used_only_in_ordinary_matches(string type, bool isAllowed)
    {
        var batsmen = new List<MatchBattingRecord>();
        for (int seed = 1; seed <= 60; seed++)
        {
            var match = new CaptainedMatch(CreatePage(type, seed));
            PlayRandomly(match, new Dice((ulong)seed));
            batsmen.AddRange(match.Match.FirstInnings.BattingScoreCard);
        }

        bool wasUsed = batsmen.Exists(batsman => batsman.ElixirBoost > 0);
        Assert.Equal(isAllowed, wasUsed);
    }
}
