namespace Vantrel.Core;

/// <summary>
/// Plays a five-over match in which the manager chooses players and their aggression before each over. In a roulette
/// match, the wheel decides the outcome of the balls that the manager's team faces. This class doesn't enforce time
/// limits: when the time is up, the caller must answer the question with its default.
/// </summary>
public sealed class FiveOverMatchFlow : CaptainedMatchFlow
{
    /// <summary>The last manager level at which the engine helps a new manager to win.</summary>
    const int LastHelpedLevel = 4;

    readonly CaptainedMatchEngine matchEngine;
    readonly RouletteWheel? wheel;
    readonly int matchesPlayed;
    int runsOnPreviousBall;
    bool wheelDecides;

    /// <param name="played">The number of five-over matches that the manager has played.</param>
    public FiveOverMatchFlow(Match match, int played, MatchContext context, RouletteWheel? wheel = null)
        : base(match, context)
    {
        matchesPlayed = played;
        this.wheel = wheel;
        matchEngine = new(Dice);
    }

    protected override bool BatsmanComesBeforeBowler => false;

    /// <summary>
    /// The number of seconds that a step takes, which depends on whether the opponent is presented as another manager.
    /// </summary>
    int GetSeconds(int usually, int withLiveOpponent) => Match.SimulatesLiveOpponent ? withLiveOpponent : usually;

    protected override IEnumerable<MatchEvent> Play()
    {
        Match.SelectedPlayerIds = Match.ProposeTeam();
        Match.RemoveUnselectedPlayers();

        var steps = Match.TourFirstInnings is { } first ? PlayFromSecondInnings(first) : Toss().Concat(PlayInnings());
        foreach (var step in steps)
            yield return step;
    }

    IEnumerable<MatchEvent> Toss()
    {
        // in their first two matches, managers call the toss, and win it
        bool isNew = matchesPlayed < 2;
        bool opponentCalls = !isNew && Dice.Chance(Match.SimulatesLiveOpponent ? 0.4f : 0.5f);
        int caller = opponentCalls ? Match.AwayTeamId : Match.HomeTeamId;
        int proposedCall = Dice.Next(0, 2);
        int secondsToCall = GetSeconds(usually: 8, withLiveOpponent: opponentCalls ? 3 : 5);
        yield return Ask(EventKind.CallToss, secondsToCall, TossCall.CreateQuestion(proposedCall)).For(caller);

        int call = TossCall.ReadAnswer(Decision, proposedCall);
        int coin = isNew ? call : Dice.Next(0, 2);
        bool callerWon = call == coin;
        int secondsOfFlip = GetSeconds(usually: 3, withLiveOpponent: 5);
        yield return Ask(EventKind.CoinFlip, secondsOfFlip, new TossResult(coin, caller, callerWon).ToBundle());

        bool managerWon = opponentCalls ? !callerWon : callerWon;
        int winner = managerWon ? Match.HomeTeamId : Match.AwayTeamId;
        int secondsToChoose = managerWon
            ? GetSeconds(usually: 10, withLiveOpponent: 5)
            : GetSeconds(usually: 2, withLiveOpponent: 3);
        yield return Ask(EventKind.ChooseInnings, secondsToChoose, new()).For(winner);
        // unless the winner chooses otherwise, they bat first
        bool managerBatsFirst = FirstToBat.ReadAnswer(Decision, proposed: managerWon);
        Match.StartFirstInnings(isHomeTeamBattingFirst: managerBatsFirst);
    }

    protected override MatchEvent StartInnings(string lastInningsCommentary) =>
        BuildEvent(EventKind.InningsStart, Innings.Number == 1 ? 0 : 2, lastInningsCommentary);

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        if (IsManagerBatting)
        {
            yield return BuildEvent(EventKind.OpponentChoosesBowler, Innings.TotalBalls == 0 ? 3 : 2);
            Match.BringOnOpponentBowler();
        }
        else
        {
            var best = Match.ProposeBowler();
            yield return AskForPlayers(EventKind.ChooseBowler, GetSeconds(usually: 20, withLiveOpponent: 10), best);
            Match.BringOnBowler(ReadSelectedPlayers(best).FirstOrDefault(Match.NoPlayer), []);
            // the opponent is batting, so it decides about the powerplay
            if (!Innings.HasTakenPowerplay && (IsLastOver || Dice.Chance(0.5f)))
                StartPowerplay();
        }
        yield return BuildEvent(EventKind.NewBowler, 3);
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        bool areOpeners = Innings.TotalBalls == 0;
        if (!IsManagerBatting)
        {
            yield return BuildEvent(EventKind.OpponentChoosesBatsman, 3);
            // the opponent's openers have been at the crease since the innings started
            if (!areOpeners)
                Match.SendInOpponentBatsman();
        }
        else if (areOpeners)
        {
            var best = Match.ProposeOpeners();
            yield return AskForPlayers(EventKind.ChooseOpeners, GetSeconds(usually: 30, withLiveOpponent: 15), best);
            Match.SendInOpeners(ReadSelectedPlayers(best));
        }
        else
        {
            var best = Match.ProposeBatsman();
            yield return AskForPlayers(EventKind.ChooseBatsman, GetSeconds(usually: 20, withLiveOpponent: 10), best);
            Match.SendInBatsman(ReadSelectedPlayers(best).FirstOrDefault(Match.NoPlayer));
        }

        if (areOpeners)
        {
            yield return ShowBatsman(Match.Striker!, IsManagerBatting ? 2 : 3);
            yield return ShowBatsman(Match.NonStriker!, 3);
        }
        else
            yield return ShowBatsman(NewestBatsman, 3);
    }

    MatchEvent AskForPlayers(string eventType, int timeAllocated, List<int> defaultPlayerIds) =>
        Ask(eventType, timeAllocated, PlayerChoice.CreateQuestion(defaultPlayerIds));

    List<int> ReadSelectedPlayers(List<int> proposed) => PlayerChoice.ReadAnswer(Decision, proposed);

    protected override IEnumerable<MatchEvent> PrepareBall(bool overStarts, bool batsmanIsNew)
    {
        if (IsManagerBatting && (overStarts || batsmanIsNew))
            foreach (var step in ChooseBattingAggression(overStarts, batsmanIsNew))
                yield return step;
        if (!overStarts)
            yield break;

        if (!IsManagerBatting)
        {
            yield return AskForAggression(offersPowerplay: false);
            Match.SetBowlerAggression(Tactics.ReadBowlingLevel(Decision));
        }
        var start = Ask(EventKind.OverStart, 3, OverStart.Of(Innings.IsPowerplay));
        start.Over = Innings.OverNumber;
        yield return start;
    }

    IEnumerable<MatchEvent> ChooseBattingAggression(bool overStarts, bool batsmanIsNew)
    {
        bool isFirstBall = Innings.TotalBalls == 0;
        bool offersPowerplay = overStarts && Match.MayTakePowerplay() && (isFirstBall || !batsmanIsNew);
        yield return AskForAggression(offersPowerplay);

        var (striker, partner) = Tactics.ReadBattingLevels(Decision);
        Match.SetBatsmanAggression(striker, partner);
        bool isChosen = offersPowerplay && Tactics.TakesPowerplay(Decision);
        bool isLastChance = IsLastOver && !Innings.HasTakenPowerplay;
        if (isChosen || isLastChance)
            StartPowerplay();
    }

    MatchEvent AskForAggression(bool offersPowerplay) =>
        Ask(EventKind.ChooseAggression, 6, Tactics.CreateQuestion(Innings.TotalBalls, offersPowerplay));

    protected override int DecideBall()
    {
        wheelDecides = IsManagerBatting && wheel is { IsAutoModeEnabled: false };
        if (wheelDecides)
        {
            wheel!.Prepare(Match.GetStarDifference());
            return BallOutcome.Roulette;
        }

        // if the wheel is switched off, the manager's batsmen play neutrally
        if (IsManagerBatting && wheel != null)
            Match.Striker!.AggressionLevel = Aggression.Neutral;
        runsOnPreviousBall = matchEngine.DecideBall(DescribeSituation());
        return runsOnPreviousBall;
    }

    BallSituation DescribeSituation()
    {
        var innings = Innings;
        return new()
        {
            PreviousBallRuns = runsOnPreviousBall,
            Stage = ManagerStage.For(Context.HasCompletedTutorial, matchesPlayed),
            BallsBowled = innings.TotalBalls,
            IsManagerBowling = !IsManagerBatting,
            StarDifference = Match.GetStarDifference(),
            Runs = innings.TotalRuns,
            Wickets = innings.TotalWickets,
            MaxWickets = Match.MaxWickets,
            BattingAggression = Match.Striker!.AggressionLevel,
            BowlingAggression = Match.CurrentBowler!.AggressionLevel,
            ScoreToPass = Match.GetScoreToPass(),
            IsFirstInnings = innings.Number == 1,
            HelpsManager = Context.ManagerLevel <= LastHelpedLevel && matchesPlayed < CaptainedMatch.HelpedMatches,
            // in some world tour matches, the balls of the first innings are fixed
            IsFirstChase = innings.Number == 1 && Match.TourFirstInnings is { IsScripted: true },
        };
    }

    protected override int ChooseFieldSegment(int outcome) =>
        wheelDecides ? wheel!.SelectedSector : base.ChooseFieldSegment(outcome);

    /// <summary>If the wheel decides the ball, stops the pointer and sets the outcome accordingly.</summary>
    public override void ResolveBall(MatchEvent ball, NamedValues? decision)
    {
        if (ball.Runs != BallOutcome.Roulette || wheel == null)
            return;
        ball.IsOwn = decision != null;
        WheelStop.ApplyTo(wheel, decision);
        WriteOutcome(ball, wheel.Stop());
    }
}
