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
        var best = Match.BestOfHomeTeam();
        var first = Match.TourFirstInnings;
        if (first == null)
            yield return Ask(EventKind.ChooseEleven, SecondsToDecide, PlayerChoice.CreateQuestion(best));
        Match.SelectedPlayerIds = SelectedTeam(best);
        Match.HomeTeamPlayers.RemoveAll(player => !Match.SelectedPlayerIds.Contains(player.Id));
        Match.RemoveUnselectedPlayers();

        foreach (var step in first != null ? PlayFromSecondInnings(first) : Toss().Concat(PlayInnings()))
            yield return step;
    }

    List<int> SelectedTeam(List<int> proposed)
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

        yield return Ask(EventKind.ChooseInnings, managerWon ? 10 : OpponentSeconds, new())
            .For(managerWon ? Match.HomeTeamId : Match.AwayTeamId);
        // an opponent who wins the toss always bats
        Match.StartFirstInnings(isHomeTeamBattingFirst: managerWon && FirstToBat.ReadAnswer(Decision, proposed: true));
    }

    protected override MatchEvent StartInnings(string lastInningsCommentary) =>
        BuildEvent(EventKind.InningsStart, 2, lastInningsCommentary);

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        // send in the opponent's openers now, so that the manager sees them while planning the first over
        if (!IsManagerBatting && Innings.TotalBalls == 0)
            Match.SendInOpeners(Match.BestOpeners());
        // decide about the powerplay now, because it limits the field that the manager is about to set
        if (!IsManagerBatting && Match.IsPowerplayLeft() && (IsLastOver || Dice.Chance(0.5f)))
            StartPowerplay();

        int best = Match.BestBowler().FirstOrDefault(-1);
        var proposed = new OverPlan(
            best,
            IsManagerBatting ? Match.ChooseOpponentCells(best, Dice) : Match.GetDefaultPitchCells()
        )
        {
            Field =
                IsManagerBatting || field.Count == 0
                    ? Match.CreateRandomField(best, Dice)
                    : Match.AdaptField(field, best),
        };
        yield return Ask(EventKind.ChooseBowler, SecondsFor(managerDecides: !IsManagerBatting), proposed.ToQuestion())
            .For(Match.GetOtherTeamId(Innings.BattingTeamId));

        var plan = OverPlan.ReadAnswer(IsManagerBatting ? null : Decision, proposed);
        Match.BringOnBowler(plan.BowlerId, plan.Cells);
        bool hasSetField = plan.Field != proposed.Field;
        if (!IsManagerBatting && (hasSetField || !Innings.IsPowerplay))
            field = plan.Field;
        Match.PlaceFielders(Match.AdaptField(plan.Field, Innings.CurrentBowler()!.PlayerId));
        yield return BuildEvent(EventKind.NewBowler, 2);
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        if (Innings.TotalBalls == 0)
        {
            var best = Match.BestOpeners();
            yield return Ask(EventKind.ChooseOpeners, SecondsFor(IsManagerBatting), PlayerChoice.CreateQuestion(best))
                .For(Innings.BattingTeamId);
            Match.SendInOpeners(SelectedBatsmen(best));
            yield return ShowBatsman(Match.Striker!, 2);
            yield return ShowBatsman(Match.NonStriker!, 2);
        }
        else
        {
            var best = Match.BestWaitingBatsman();
            yield return Ask(EventKind.ChooseBatsman, SecondsFor(IsManagerBatting), PlayerChoice.CreateQuestion(best))
                .For(Innings.BattingTeamId);
            Match.SendInBatsman(SelectedBatsmen(best).FirstOrDefault(-1));
            yield return ShowBatsman(NewestBatsman, 2);
        }
    }

    List<int> SelectedBatsmen(List<int> proposed) =>
        IsManagerBatting ? PlayerChoice.ReadAnswer(Decision, proposed) : proposed;

    protected override IEnumerable<MatchEvent> PrepareBall(bool overStarts, bool batsmanIsNew)
    {
        var innings = Innings;
        int sector = IsManagerBatting
            ? Match.PickRandomSector(Dice)
            : Match.ChooseOpponentSector(Match.Striker!.PlayerId, Dice);
        if (IsManagerBatting)
        {
            var proposed = new Shot(sector, innings.HasTakenPowerplay);
            yield return Ask(EventKind.ChooseShot, SecondsToDecide, proposed.ToQuestion(Match.IsPowerplayLeft()))
                .For(innings.BattingTeamId);
            var shot = Shot.ReadAnswer(Decision, proposed);
            sector = shot.Sector;
            if (Match.IsPowerplayLeft())
                innings.HasTakenPowerplay = shot.TakesPowerplay;
        }
        Match.CurrentBowler!.AimedSectors.Add(sector);

        if (!overStarts)
            yield break;
        if (IsManagerBatting && Match.IsPowerplayLeft() && (innings.HasTakenPowerplay || IsLastOver))
        {
            StartPowerplay();
            Match.PlaceFielders(Match.CreateRandomField(innings.CurrentBowler()!.PlayerId, Dice));
        }
        var start = Ask(EventKind.OverStart, 2, OverStart.Of(innings.IsPowerplay));
        start.Over = innings.TotalBalls / 6 + 1;
        yield return start;
    }

    protected override int DecideBall() => matchEngine.DecideBall(Match);

    /// <summary>The ball goes where the batsman aimed.</summary>
    protected override int ChooseFieldSegment(int outcome) => Match.CurrentBowler!.AimedSectors[^1];
}
