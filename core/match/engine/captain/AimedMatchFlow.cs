namespace Vantrel.Core;

/// <summary>
/// Plays a five-over match in which the manager aims every ball: at a sector of the field when batting, and at a cell
/// of the pitch when bowling. This class doesn't enforce time limits: when the time is up, the caller must answer the
/// question with its default.
/// </summary>
public sealed class AimedMatchFlow : CaptainedMatchFlow
{
    const int SecondsToDecide = 90;
    const int OpponentSeconds = 2;

    readonly AimedMatchEngine matchEngine;

    /// <summary>
    /// The field that the manager has set. Fielders who must move inside the circle for a powerplay return to these
    /// positions afterwards.
    /// </summary>
    Dictionary<int, int> field = [];

    public AimedMatchFlow(Match match, MatchContext context)
        : base(match, context) => matchEngine = new(Dice);

    int SecondsFor(bool managerDecides) => managerDecides ? SecondsToDecide : OpponentSeconds;

    protected override IEnumerable<MatchEvent> Play()
    {
        var best = Match.ProposeTeam();
        var first = Match.TourFirstInnings;
        if (first == null)
            yield return Ask(EventKind.ChooseEleven, SecondsToDecide, PlayerChoice.CreateQuestion(best));
        Match.SelectedPlayerIds = ReadSelectedTeam(best);
        // the manager's players are in a list and in an index by ID; remove the others from both
        Match.HomeTeamPlayers.RemoveAll(player => !Match.SelectedPlayerIds.Contains(player.Id));
        Match.RemoveUnselectedPlayers();

        var steps = first != null ? PlayFromSecondInnings(first) : Toss().Concat(PlayInnings());
        foreach (var step in steps)
            yield return step;
    }

    List<int> ReadSelectedTeam(List<int> proposed)
    {
        var selected = PlayerChoice
            .ReadTeamAnswer(Decision)
            .Distinct()
            .Where(Match.HomePlayersById.ContainsKey)
            .ToList();
        return selected.Count == proposed.Count ? selected : proposed;
    }

    IEnumerable<MatchEvent> Toss()
    {
        int proposedCall = Dice.Next(0, 2);
        yield return Ask(EventKind.CallToss, 2, TossCall.CreateQuestion(proposedCall)).For(Match.HomeTeamId);

        int coin = Dice.Next(0, 2);
        bool managerWon = coin == TossCall.ReadAnswer(Decision, proposedCall);
        yield return Ask(EventKind.CoinFlip, 3, new TossResult(coin, Match.HomeTeamId, managerWon).ToBundle());

        int winner = managerWon ? Match.HomeTeamId : Match.AwayTeamId;
        yield return Ask(EventKind.ChooseInnings, managerWon ? 10 : OpponentSeconds, new()).For(winner);
        // an opponent who wins the toss always bats
        Match.StartFirstInnings(isHomeTeamBattingFirst: managerWon && FirstToBat.ReadAnswer(Decision, proposed: true));
    }

    protected override MatchEvent StartInnings(string lastInningsCommentary) =>
        BuildEvent(EventKind.InningsStart, 2, lastInningsCommentary);

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        if (!IsManagerBatting)
            PrepareOpponentsOver();

        var proposed = ProposePlan();
        int bowlingTeamId = Match.GetOtherTeamId(Innings.BattingTeamId);
        yield return Ask(EventKind.ChooseBowler, SecondsFor(managerDecides: !IsManagerBatting), proposed.ToQuestion())
            .For(bowlingTeamId);

        var plan = IsManagerBatting ? proposed : OverPlan.ReadAnswer(Decision, proposed);
        Match.BringOnBowler(plan.BowlerId, plan.Cells);
        // a field that is proposed during a powerplay isn't remembered, because its fielders return to their positions
        // afterwards
        bool hasSetField = plan.Field != proposed.Field;
        if (!IsManagerBatting && (hasSetField || !Innings.IsPowerplay))
            field = plan.Field;
        Match.PlaceFielders(Match.AdaptField(plan.Field, Innings.CurrentBowler!.PlayerId));
        yield return BuildEvent(EventKind.NewBowler, 2);
    }

    /// <summary>Lets the opponent decide about its batting before the manager plans the over.</summary>
    void PrepareOpponentsOver()
    {
        // send in the opponent's openers now, so that the manager sees them while planning the first over
        if (Innings.TotalBalls == 0)
            Match.SendInOpeners(Match.ProposeOpeners());
        // decide about the powerplay now, because it limits the field that the manager is about to set
        if (Match.IsPowerplayLeft() && (IsLastOver || Dice.Chance(0.5f)))
            StartPowerplay();
    }

    OverPlan ProposePlan()
    {
        int best = Match.ProposeBowler().FirstOrDefault(Match.NoPlayer);
        if (IsManagerBatting)
            return new(best, Match.ChooseOpponentCells(best, Dice)) { Field = Match.CreateRandomField(best, Dice) };
        return new(best, Match.GetDefaultPitchCells())
        {
            Field = field.Count == 0 ? Match.CreateRandomField(best, Dice) : Match.AdaptField(field, best),
        };
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        if (Innings.TotalBalls == 0)
        {
            var best = Match.ProposeOpeners();
            yield return AskForBatsmen(EventKind.ChooseOpeners, best);
            Match.SendInOpeners(ReadSelectedBatsmen(best));
            yield return ShowBatsman(Match.Striker!, seconds: 2);
            yield return ShowBatsman(Match.NonStriker!, seconds: 2);
        }
        else
        {
            var best = Match.ProposeBatsman();
            yield return AskForBatsmen(EventKind.ChooseBatsman, best);
            Match.SendInBatsman(ReadSelectedBatsmen(best).FirstOrDefault(Match.NoPlayer));
            yield return ShowBatsman(NewestBatsman, seconds: 2);
        }
    }

    MatchEvent AskForBatsmen(string eventType, List<int> proposed) =>
        Ask(eventType, SecondsFor(managerDecides: IsManagerBatting), PlayerChoice.CreateQuestion(proposed))
            .For(Innings.BattingTeamId);

    /// <summary>
    /// Reads the answer to <see cref="AskForBatsmen"/>. The match only goes on after the manager has answered, or their
    /// time is up.
    /// </summary>
    List<int> ReadSelectedBatsmen(List<int> proposed) =>
        IsManagerBatting ? PlayerChoice.ReadAnswer(Decision, proposed) : proposed;

    protected override IEnumerable<MatchEvent> PrepareBall(bool overStarts, bool batsmanIsNew)
    {
        if (IsManagerBatting)
            foreach (var step in ChooseShot())
                yield return step;
        else
            Match.CurrentBowler!.AimedSectors.Add(Match.ChooseOpponentSector(Match.Striker!.PlayerId, Dice));

        if (overStarts)
            yield return StartOver();
    }

    IEnumerable<MatchEvent> ChooseShot()
    {
        var innings = Innings;
        var proposed = new Shot(Match.PickRandomSector(Dice), innings.HasTakenPowerplay);
        yield return Ask(EventKind.ChooseShot, SecondsToDecide, proposed.ToQuestion(Match.IsPowerplayLeft()))
            .For(innings.BattingTeamId);

        var shot = Shot.ReadAnswer(Decision, proposed);
        Match.CurrentBowler!.AimedSectors.Add(shot.Sector);
        if (Match.IsPowerplayLeft())
            innings.HasTakenPowerplay = shot.TakesPowerplay;
    }

    MatchEvent StartOver()
    {
        var innings = Innings;
        bool isPowerplayDue = innings.HasTakenPowerplay || IsLastOver;
        if (IsManagerBatting && Match.IsPowerplayLeft() && isPowerplayDue)
        {
            StartPowerplay();
            Match.PlaceFielders(Match.CreateRandomField(innings.CurrentBowler!.PlayerId, Dice));
        }
        var start = Ask(EventKind.OverStart, 2, OverStart.Of(innings.IsPowerplay));
        start.Over = innings.OverNumber;
        return start;
    }

    protected override int DecideBall() => matchEngine.DecideBall(Match);

    /// <summary>The ball goes where the batsman aimed.</summary>
    protected override int ChooseFieldSegment(int outcome) => Match.CurrentBowler!.AimedSectors[^1];
}
