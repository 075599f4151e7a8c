namespace Vantrel.Server;

/// <summary>
/// League matches. They count for the table until the playoffs begin. The winner gets a prize that depends on the
/// division, and the home side sells tickets.
/// </summary>
sealed class LeagueMatches(World world) : ClubMatchKind(world)
{
    public const string Kind = "LEAGUE";

    public override string Name => Kind;
    public override string Initials => "L";
    public override bool HasKit => true;

    /// <summary>Half the usual tiredness in the qualifiers, where newcomers play two matches a day.</summary>
    public override float TirednessFrom(ClubMatch match) => World.Leagues[match.LeagueId].IsEntryLevel ? .5f : 1;

    public override void OnStarted(ClubMatch match)
    {
        var home = World.Clubs[match.HomeId];
        int turnoutPercent = World.Dice.Next(80, 120);
        match.Seats = home.Seats;
        match.Tickets = Math.Min(home.Seats, home.Fans * turnoutPercent / 100);
        World.Steps.Run(this, () => World.LeagueNews.NotifyOfStart(match));
    }

    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        var league = World.Leagues.Edit(World.Leagues[match.LeagueId]);
        bool isInPlayoffs = match.Round >= league.Rounds;
        if (!isInPlayoffs)
            league.StandingInRound(club.Id)!.Add(own, other, match.WinnerId);

        var manager = World.Managers[club.ManagerId];
        bool hasWon = match.WinnerId == club.Id;
        string reason = $"{(hasWon ? "Won" : "Played")} against {World.Clubs[match.OpponentOf(club.Id)].Name}";
        if (hasWon)
            RewardWin(match, club, league, reason);
        else
            World.Achievements.EndStreaks(manager, Actions.LeagueWin);
        World.ClubRecords.RecordMatch(match, club, own, other);
        int points = hasWon ? Reputations.PointsPerWin : Reputations.PointsPerMatch;
        World.Reputations.Earn(manager, points, reason);
        World.Alliances.AddPoints(manager, points, "League matches");
        World.LeagueNews.NotifyOfResult(club, league, match);
    }

    void RewardWin(ClubMatch match, Club club, ClubLeague league, string reason)
    {
        var manager = World.Managers[club.ManagerId];
        match.Prize = LeaguePrizes.OfAWin(league);
        World.Bank.Pay(club, match.Prize, MoneyKind.League, reason);
        World.Actions.Record(manager, Actions.LeagueWin);
        // a popup that consoles a new manager after a defeat is out of place now
        World.Popups.Discard(manager, PopupKind.FirstLoss);
    }

    public override void Close(ClubMatch match)
    {
        var home = World.Clubs.Edit(World.Clubs[match.HomeId]);
        World.ClubRecords.RecordCrowd(match);
        World.Actions.Record(World.Managers[home.ManagerId], Actions.Ticket, match.Tickets);
        World.Bank.Pay(
            home,
            World.Stadiums.IncomeOf(match),
            MoneyKind.Stadium,
            $"{Format.Number(match.Tickets)} tickets sold"
        );
        home.Fans = FansAfter(home.Fans, match.WinnerId == home.Id, World.Leagues[match.LeagueId]);
    }

    /// <summary>A match that was called off counts as a tie, so that both clubs get a point.</summary>
    public override void CountOnly(ClubMatch match)
    {
        var league = World.Leagues.Edit(World.Leagues[match.LeagueId]);
        if (match.Round < league.Rounds)
            foreach (int clubId in match.ClubIds)
                league.StandingInRound(clubId)?.Add(new(), new(), match.WinnerId);
    }

    /// <summary>
    /// The home side's number of fans after a match. A win adds some, any other result costs some, and the number
    /// drifts towards what is usual in the division.
    /// </summary>
    static int FansAfter(int fans, bool hasWon, ClubLeague league)
    {
        int usual = Pyramid.FansOf(league.Division);
        int changePercent = hasWon ? 3 : -2;
        int change = usual * changePercent / 100;
        int drift = (usual - fans) / 30;
        int minimum = usual / 2;
        return Math.Max(minimum, fans + change + drift);
    }
}
