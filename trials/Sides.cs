namespace Vantrel.Trials;

/// <summary>Lets a manager's matches be played, and compares the players who took part with those whom the pages had shown just before.</summary>
sealed class Sides(Evening evening, Seat seat)
{
    /// <summary>How many real seconds before a match the line-up is read.</summary>
    const int Before = 8;

    static readonly string[] parts =
        ["leaders and toss", "batting order", "boldness", "bowlers", "second batting order", "second boldness", "second bowlers"];

    readonly World world = evening.World;

    Club Club => evening.Club;

    public void Play()
    {
        PlaySix();
        if (world.Orders.Kept(Club, Orders.ForAllianceCup) != null && world.Alliances.Of(evening.Manager) is { } alliance
            && world.MatchDays.Today(alliance) is { } day && world.MatchDays.WhyNot(Club, day) == "")
        {
            var others = world.MatchDays.SidesOf(day).Single(side => !side.Clubs.Contains(Club.Id)).Clubs;
            var other = world.Clubs[others.Find(id => !world.MatchDays.IsBeaten(id, day))];
            LeagueMatch? match = null;
            Hold(new(AllianceMatchDayId: day.Id), () => evening.Change(() => match = world.MatchDays.Challenge(Club, day, other)), () => match!);
        }
        if (world.NextOf(Club) is not { } next) return;
        while (world.Clock.SecondsTo(next.StartsAt) > Before) evening.Turn(world.Clock.SecondsTo(next.StartsAt) - Before);
        var trainees = world.Trainings.Waiting(Club.Id, next.Id).ConvertAll(player => player.PlayerId);
        Hold(new(next.Id), () => Start(next), () => next);
        var trained = world.Trainings.Of(Club.Id, next.Id)?.Trained ?? [];
        Tell("trainees", trainees, trainees.Where(id => trained.Exists(player => player.PlayerId == id)));
    }

    void Start(LeagueMatch match)
    {
        while (match.Status == MatchStatus.Future) evening.Turn(1);
    }

    void PlaySix()
    {
        seat.Go(new ToF5Lineup());
        var shown = seat.Top.All().OfType<LineupSlot>().Select(slot => slot.Player?.Id ?? 0).ToList();
        evening.Forget(() => evening.Change(() =>
        {
            var match = world.FiveOverMatches.Start(PoolMatches.Kind, evening.Manager, world.Clubs.First(club => club != Club).Id);
            var played = world.FiveOverMatches.Begin(match).Match.HomeTeamPlayers;
            Tell("six", shown, shown.Where(id => played.Exists(player => player.Id == id)));
        }));
    }

    void Hold(ToSetOrder page, Action play, Func<LeagueMatch> match)
    {
        seat.Go(page);
        var (shown, squad) = (Read(seat), world.ReadyOf(Club));
        if (shown.Count == 0) return;
        play();
        if (world.PlayedMatches.Find(match().Id)?.Open().Match is not { } played) return;
        var (first, second) = played.HomeTeamId == Club.Id ? (played.HomeTeamMatchOrder, played.HomeTeamBowlFirstOrder)
            : (played.AwayTeamMatchOrder, played.AwayTeamBowlFirstOrder);
        // can't be compared if no line-up was saved, so that the game chose one, or if a player has come back in this moment
        if (first.AggressionOrderGroup1 < 0 || second == null || !world.ReadyOf(Club).SequenceEqual(squad)) return;
        // the toss isn't compared for the alliance cup, where nobody knows the pitch beforehand
        int toss = page.Id > 0 ? first.Toss : shown[0][^1];
        int[][] done = [[first.CaptainId, first.WicketKeeperId, toss], .. Plan(first), .. Plan(second)];
        Compare(evening, seat, "played", shown, done);

        static int[][] Plan(MatchOrder order) =>
            [[.. order.BattingOrder], [order.PowerplayOver, .. order.GetAggressionValues()], Overs(order.BowlingPositions)];
    }

    /// <summary>
    /// Reads the line-up that is open: the captain, the wicket-keeper and the choice at the toss, then for both plans who bats, how, and who bowls.
    /// Returns an empty list if it isn't complete.
    /// </summary>
    public static List<int[]> Read(Seat seat)
    {
        if (seat.Top is not LineupView { Part.HasContents: true } view) return [];
        var places = view.Eleven.Photo.Places;
        if (places.Any(place => place.Player == null)) return [];
        List<int[]> read = [[IdOf(place => place.Leads), IdOf(place => place.Keeps), view.Eleven.Toss.Chosen]];
        foreach (int innings in new[] { 0, 1 })
        {
            seat.Screen.Guarded(() => view.Steps.Choose(1));
            seat.Screen.Guarded(() => view.Batting.Innings.Choose(innings));
            read.Add([.. view.Batting.Players.Select(player => player.Id)]);
            read.Add([view.Batting.Ground.Powerplay.Start, .. view.Batting.Ground.Levels]);
            seat.Screen.Guarded(() => view.Steps.Choose(2));
            // the side that bats first bowls second
            seat.Screen.Guarded(() => view.Bowling.Innings.Choose(1 - innings));
            read.Add(Overs(view.Bowling.Ground.Plan.Positions));
        }
        return read;

        int IdOf(Func<PhotoPlayer, bool> which) => places.FirstOrDefault(which)?.Player!.Id ?? 0;
    }

    static int[] Overs(IEnumerable<BowlingPosition> overs) => [.. overs.OrderBy(over => over.OverNumber).Select(over => over.PlayerId)];

    public static void Compare(Evening evening, Seat seat, string how, IReadOnlyList<int[]> shown, IReadOnlyList<int[]> done)
    {
        foreach (var (part, (first, then)) in parts.Zip(shown.Zip(done))) Tell(evening, seat, $"{part} {how}", first, then);
    }

    void Tell(string what, IEnumerable<int> shown, IEnumerable<int> done) => Tell(evening, seat, what, shown, done);

    public static void Tell(Evening evening, Seat seat, string what, IEnumerable<int> shown, IEnumerable<int> done)
    {
        evening.Findings.Count(what);
        if (!shown.SequenceEqual(done))
            evening.Findings.Tell("OTHERS", what, $"{string.Join(' ', done)} in place of {string.Join(' ', shown)}: {seat.Trail}");
    }
}
