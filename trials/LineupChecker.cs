namespace Vantrel.Trials;

/// <summary>
/// Lets the manager's matches begin, and checks that they are played with the line-ups that the pages showed just
/// before.
/// </summary>
sealed class LineupChecker(TrialSession session, Seat seat)
{
    /// <summary>The line-up is read from the page this many seconds of real time before the match.</summary>
    const int SecondsBefore = 8;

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
        if (
            world.Lineups.Find(Club, Lineups.ForAllianceCup) != null
            && world.Alliances.Of(session.Manager) is { } alliance
            && world.AllianceMatchDays.Today(alliance) is { } day
            && world.AllianceMatchDays.WhyNotChallenge(Club, day) == ""
        )
        {
            var others = world.AllianceMatchDays.SidesOf(day).Single(side => !side.ClubIds.Contains(Club.Id)).ClubIds;
            var other = world.Clubs[others.Find(id => !world.AllianceMatchDays.IsBeaten(id, day))];
            ClubMatch? match = null;
            CheckMatch(
                new(AllianceMatchDayId: day.Id),
                () => session.ChangeWorld(() => match = world.AllianceMatchDays.Challenge(Club, day, other)),
                () => match!
            );
        }
        if (world.NextMatchOf(Club) is not { } next)
            return;
        while (world.Clock.SecondsTo(next.StartsAt) > SecondsBefore)
            session.AdvanceWorld(world.Clock.SecondsTo(next.StartsAt) - SecondsBefore);
        var trainees = world.Trainings.WaitingPlayers(Club.Id, next.Id).ConvertAll(player => player.PlayerId);
        CheckMatch(new(next.Id), () => Start(next), () => next);
        var trained = world.Trainings.Of(Club.Id, next.Id)?.Trained ?? [];
        CheckEqual("trainees", trainees, trainees.Where(id => trained.Exists(player => player.PlayerId == id)));
    }

    void Start(ClubMatch match)
    {
        while (match.Status == MatchStatus.Future)
            session.AdvanceWorld(1);
    }

    void CheckFiveOverSide()
    {
        seat.Go(new ToFiveOverLineup());
        var shown = seat
            .ActivePart.DescendantsAndSelf()
            .OfType<LineupSlot>()
            .Select(slot => slot.Player?.Id ?? 0)
            .ToList();
        session.RunAndUndo(() =>
            session.ChangeWorld(() =>
            {
                var match = world.FiveOverMatches.Start(
                    FiveOverPoolMatches.Kind,
                    session.Manager,
                    world.Clubs.First(club => club != Club).Id
                );
                var played = world.FiveOverMatches.Begin(match).Match.HomeTeamPlayers;
                CheckEqual("six", shown, shown.Where(id => played.Exists(player => player.Id == id)));
            })
        );
    }

    void CheckMatch(ToLineup page, Action play, Func<ClubMatch> match)
    {
        seat.Go(page);
        var shown = ReadLineup(seat);
        var squad = world.EligiblePlayersOf(Club);
        if (shown.Count == 0)
            return;
        play();
        if (world.PlayedMatches.Find(match().Id)?.LoadBeginning().Match is not { } played)
            return;
        var (first, second) =
            played.HomeTeamId == Club.Id
                ? (played.HomeTeamMatchOrder, played.HomeTeamBowlFirstOrder)
                : (played.AwayTeamMatchOrder, played.AwayTeamBowlFirstOrder);
        // nothing to compare if the game has chosen the line-up because none was saved, or if other players have become
        // available in the meantime
        if (first.AggressionInPhase1 < 0 || second == null || !world.EligiblePlayersOf(Club).SequenceEqual(squad))
            return;
        // the toss isn't compared for the alliance cup, where nobody knows the pitch beforehand
        int toss = page.Id > 0 ? first.Toss : shown[0][^1];
        int[][] done =
        [
            [first.CaptainId, first.WicketKeeperId, toss],
            .. Plan(first),
            .. Plan(second),
        ];
        Compare(session, seat, "played", shown, done);

        static int[][] Plan(MatchOrder order) =>
            [
                [.. order.BattingOrder],
                [order.PowerplayOver, .. order.GetAggressionValues()],
                Overs(order.PlannedOvers),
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
        var places = view.Eleven.Photo.Slots;
        if (places.Any(slot => slot.Player == null))
            return [];
        List<int[]> read =
        [
            [IdOf(slot => slot.IsCaptain), IdOf(slot => slot.IsKeeper), view.Eleven.Toss.SelectedIndex],
        ];
        foreach (int innings in new[] { 0, 1 })
        {
            seat.Screen.RunGuarded(() => view.Steps.Select(1));
            seat.Screen.RunGuarded(() => view.Batting.Innings.Select(innings));
            read.Add([.. view.Batting.Players.Select(player => player.Id)]);
            read.Add([view.Batting.Planner.Powerplay.Start, .. view.Batting.Planner.Levels]);
            seat.Screen.RunGuarded(() => view.Steps.Select(2));
            // a side that bats in the first innings bowls in the second, and the other way round
            seat.Screen.RunGuarded(() => view.Bowling.Innings.Select(1 - innings));
            read.Add(Overs(view.Bowling.Planner.Plan.Positions));
        }
        return read;

        int IdOf(Func<PhotoSlot, bool> which) => places.FirstOrDefault(which)?.Player!.Id ?? 0;
    }

    static int[] Overs(IEnumerable<PlannedOver> overs) =>
        [.. overs.OrderBy(over => over.OverNumber).Select(over => over.PlayerId)];

    public static void Compare(
        TrialSession session,
        Seat seat,
        string how,
        IReadOnlyList<int[]> shown,
        IReadOnlyList<int[]> done
    )
    {
        foreach (var (part, (first, then)) in partNames.Zip(shown.Zip(done)))
            CheckEqual(session, seat, $"{part} {how}", first, then);
    }

    void CheckEqual(string what, IEnumerable<int> shown, IEnumerable<int> done) =>
        CheckEqual(session, seat, what, shown, done);

    public static void CheckEqual(
        TrialSession session,
        Seat seat,
        string what,
        IEnumerable<int> shown,
        IEnumerable<int> done
    )
    {
        session.Findings.Count(what);
        if (!shown.SequenceEqual(done))
            session.Findings.Report(
                "OTHERS",
                what,
                $"{string.Join(' ', done)} in place of {string.Join(' ', shown)}: {seat.Steps}"
            );
    }
}
