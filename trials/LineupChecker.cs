namespace Vantrel.Trials;

/// <summary>
/// Lets the manager's matches begin, and checks that they are played with the line-ups that the pages showed just
/// before.
/// </summary>
sealed class LineupChecker(TrialSession session, Seat seat)
{
    /// <summary>The line-up is read from the page this many seconds of real time before the match.</summary>
    const int SecondsBefore = 8;

    // the steps of the line-up page
    const int BattingStep = 1;
    const int BowlingStep = 2;

    static readonly string[] partNames =
    [
        "leaders and toss",
        "batting order",
        "boldness",
        "bowlers",
        "second batting order",
        "second boldness",
        "second bowlers",
    ];

    readonly World world = session.World;

    Club Club => session.Club;

    public void PlayMatches()
    {
        CheckFiveOverSide();
        if (world.Lineups.Find(Club, Lineups.ForAllianceCup) != null)
            CheckAllianceCupMatch();
        if (world.NextMatchOf(Club) is { } nextMatch)
            CheckNextMatch(nextMatch);
    }

    void CheckAllianceCupMatch()
    {
        var matchDays = world.AllianceMatchDays;
        var alliance = world.Alliances.AllianceOf(session.Manager);
        var day = alliance == null ? null : matchDays.CurrentMatchDayOf(alliance);
        if (day == null || matchDays.WhyNotChallenge(Club, day) != "")
            return;
        var opponents = matchDays.SidesOf(day).Single(side => !side.ClubIds.Contains(Club.Id)).ClubIds;
        int opponentId = opponents.Find(id => !matchDays.IsBeaten(id, day));
        CheckMatch(new(AllianceMatchDayId: day.Id), ChallengeOpponent);

        ClubMatch ChallengeOpponent()
        {
            ClubMatch? match = null;
            session.ChangeWorld(() => match = matchDays.Challenge(Club, day, world.Clubs[opponentId]));
            return match!;
        }
    }

    void CheckNextMatch(ClubMatch match)
    {
        while (world.Clock.SecondsTo(match.StartsAt) > SecondsBefore)
            session.AdvanceWorld(world.Clock.SecondsTo(match.StartsAt) - SecondsBefore);
        var traineeIds = world.Trainings.FindWaitingPlayers(Club.Id, match.Id).ConvertAll(player => player.PlayerId);
        CheckMatch(new(match.Id), AwaitStart);
        var trained = world.Trainings.TrainingFor(Club.Id, match.Id)?.Trained ?? [];
        var trainedIds = traineeIds.Where(id => trained.Exists(player => player.PlayerId == id));
        CheckEqual("trainees", traineeIds, trainedIds);

        ClubMatch AwaitStart()
        {
            while (match.Status == MatchStatus.Future)
                session.AdvanceWorld(1);
            return match;
        }
    }

    void CheckFiveOverSide()
    {
        seat.Go(new ToFiveOverLineup());
        var shownIds = seat
            .ActivePart.DescendantsAndSelf()
            .OfType<LineupSlot>()
            .Select(slot => slot.Player?.Id ?? 0)
            .ToList();
        session.RunAndUndo(() => session.ChangeWorld(CheckPlayers));

        void CheckPlayers()
        {
            int opponentId = world.Clubs.First(club => club != Club).Id;
            var match = world.FiveOverMatches.Start(FiveOverPoolMatches.Kind, session.Manager, opponentId);
            var players = world.FiveOverMatches.Begin(match).Match.HomeTeamPlayers;
            CheckEqual("six", shownIds, shownIds.Where(id => players.Exists(player => player.Id == id)));
        }
    }

    /// <param name="page">The page that shows the line-up for the match.</param>
    /// <param name="beginMatch">Lets the match begin, and returns it.</param>
    void CheckMatch(ToLineup page, Func<ClubMatch> beginMatch)
    {
        seat.Go(page);
        var shownLineup = ReadLineup(seat);
        var squadBefore = world.EligiblePlayersOf(Club);
        // the match begins even if the line-up can't be read: the training for it is checked afterwards
        int matchId = beginMatch().Id;
        if (shownLineup.Count == 0)
            return;
        var match = world.PlayedMatches.Find(matchId)?.LoadBeginning().Match;
        if (match == null)
            return;
        var (batFirstOrder, bowlFirstOrder) =
            match.HomeTeamId == Club.Id
                ? (match.HomeTeamMatchOrder, match.HomeTeamBowlFirstOrder)
                : (match.AwayTeamMatchOrder, match.AwayTeamBowlFirstOrder);
        // nothing to compare if the game has chosen the line-up because none was saved, or if other players have become
        // available in the meantime
        bool isChosenByGame = batFirstOrder.AggressionInPhase1 == Aggression.NotSet || bowlFirstOrder == null;
        if (isChosenByGame || !world.EligiblePlayersOf(Club).SequenceEqual(squadBefore))
            return;
        // the toss isn't compared for the alliance cup, where nobody knows the pitch beforehand
        bool isAllianceCup = page.AllianceMatchDayId > 0;
        int toss = isAllianceCup ? shownLineup[0][^1] : batFirstOrder.Toss;
        int[][] playedLineup =
        [
            [batFirstOrder.CaptainId, batFirstOrder.WicketKeeperId, toss],
            .. DescribeInnings(batFirstOrder),
            .. DescribeInnings(bowlFirstOrder!),
        ];
        Compare(session, seat, "played", shownLineup, playedLineup);

        static int[][] DescribeInnings(MatchOrder order) =>
            [
                [.. order.BattingOrder],
                [order.PowerplayOver, .. order.GetAggressionValues()],
                GetBowlerIds(order.PlannedOvers),
            ];
    }

    /// <summary>
    /// Reads the open line-up: the captain, the wicket-keeper and the choice at the toss, and then, for each innings,
    /// who bats, how aggressively, and who bowls. Returns an empty list if the line-up isn't complete.
    /// </summary>
    public static List<int[]> ReadLineup(Seat seat)
    {
        if (seat.ActivePart is not LineupView { Part.HasContents: true } view)
            return [];
        var slots = view.Eleven.Photo.Slots;
        if (slots.Any(slot => slot.Player == null))
            return [];
        List<int[]> lineup =
        [
            [FindPlayerId(slot => slot.IsCaptain), FindPlayerId(slot => slot.IsKeeper), view.Eleven.Toss.SelectedIndex],
        ];
        foreach (int innings in new[] { 0, 1 })
        {
            seat.Screen.RunGuarded(() => view.Steps.Select(BattingStep));
            seat.Screen.RunGuarded(() => view.Batting.Innings.Select(innings));
            lineup.Add([.. view.Batting.Players.Select(player => player.Id)]);
            lineup.Add([view.Batting.Planner.Powerplay.Start, .. view.Batting.Planner.Levels]);
            seat.Screen.RunGuarded(() => view.Steps.Select(BowlingStep));
            // a side that bats in the first innings bowls in the second, and the other way round
            seat.Screen.RunGuarded(() => view.Bowling.Innings.Select(1 - innings));
            lineup.Add(GetBowlerIds(view.Bowling.Planner.Plan.PlannedOvers));
        }
        return lineup;

        int FindPlayerId(Func<PhotoSlot, bool> condition) => slots.FirstOrDefault(condition)?.Player!.Id ?? 0;
    }

    /// <summary>Returns the bowler of each over.</summary>
    static int[] GetBowlerIds(IEnumerable<PlannedOver> overs) =>
        [.. overs.OrderBy(over => over.OverNumber).Select(over => over.PlayerId)];

    public static void Compare(
        TrialSession session,
        Seat seat,
        string how,
        IReadOnlyList<int[]> shown,
        IReadOnlyList<int[]> actual
    )
    {
        foreach (var (partName, shownPart, actualPart) in partNames.Zip(shown, actual))
            CheckEqual(session, seat, $"{partName} {how}", shownPart, actualPart);
    }

    void CheckEqual(string what, IEnumerable<int> shown, IEnumerable<int> actual) =>
        CheckEqual(session, seat, what, shown, actual);

    public static void CheckEqual(
        TrialSession session,
        Seat seat,
        string what,
        IEnumerable<int> shown,
        IEnumerable<int> actual
    )
    {
        session.Findings.Count(what);
        if (!shown.SequenceEqual(actual))
            session.Findings.Report(
                "OTHERS",
                what,
                $"{string.Join(' ', actual)} in place of {string.Join(' ', shown)}: {seat.Steps}"
            );
    }
}
