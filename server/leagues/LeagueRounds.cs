/*
 * Plays the league matches of a round in two steps. Start simulates each match to its end, and
 * stores the scorecard and the outcome while the match counts as live. End, called later with the
 * same season and round, reads these scorecards to update tables, careers, money, reputation and
 * fans. Matches are picked by season and round, whatever their status, so End must run just once
 * per round, or points and payments would count again.
 */
namespace Vantrel.Server;

/// <summary>One match of every club: played when it starts, and told when it ends.</summary>
sealed class LeagueRounds(World world)
{
    const int TicketPrice = 8;

    readonly Careers careers = new(world);

    public void Start(int season, int round)
    {
        foreach (var fixture in Matches(season, round))
        {
            var match = Play(fixture);
            // The scorecard shares the fixture's id, by which End and ForgetBefore find it.
            world.Scorecards.Add(new() { id = fixture.id, First = match.first_innings, Second = match.second_innings });
            world.Matches.Change(fixture).Status = MatchStatus.Live;
            fixture.WinnerId = match.winner_team_id;
            fixture.Result = match.result_message;
            fixture.ManOfTheMatch = match.mom_name;
        }
    }

    public void End(int season, int round)
    {
        // Has to come before the tables are sorted again, or each last place would equal the new
        // one. The club at index 0 gets place 1.
        foreach (var league in world.Leagues)
            for (int i = 0; i < league.Table.Count; i++) world.Leagues.Change(league).Table[i].LastPlace = i + 1;

        foreach (var fixture in Matches(season, round))
        {
            world.Matches.Change(fixture).Status = MatchStatus.Ended;
            var scorecard = world.Scorecards[fixture.id];
            fixture.Home = Enter(fixture, fixture.HomeId, scorecard);
            fixture.Away = Enter(fixture, fixture.AwayId, scorecard);
            SellTickets(fixture);
            // Has to follow both calls of Enter, which read the scorecard. It's kept if at least
            // one of the clubs is managed.
            if (!world.IsManaged(fixture.HomeId) && !world.IsManaged(fixture.AwayId)) world.Scorecards.Remove(scorecard);
        }

        // Sorts once all matches are entered. Clubs level on points and run rate keep their order,
        // as the sort is stable.
        foreach (var league in world.Leagues)
            league.Table = [.. league.Table.OrderByDescending(standing => standing.Points).ThenByDescending(standing => standing.RunRate)];
    }

    /// <summary>Drops the matches of the seasons before the given one.</summary>
    public void ForgetBefore(int season)
    {
        // The list is a copy, because the loop removes matches from the collection that the query
        // reads.
        foreach (var match in world.Matches.Where(match => match.Season < season).ToList())
        {
            world.Matches.Remove(match);
            if (world.Scorecards.Find(match.id) is { } scorecard) world.Scorecards.Remove(scorecard);
        }
    }

    List<LeagueMatch> Matches(int season, int round) =>
        [.. world.Matches.Where(match => match.Season == season && match.Round == round)];

    Match Play(LeagueMatch fixture)
    {
        var (home, away) = (world.Clubs[fixture.HomeId], world.Clubs[fixture.AwayId]);
        var match = new Match
        {
            id = fixture.id,
            type = "LEAGUE",
            home_team_id = home.id,
            home_team_name = home.Name,
            home_team_players = world.SquadOf(home),
            away_team_id = away.id,
            away_team_name = away.Name,
            away_team_players = world.SquadOf(away),
            max_number_of_players = 11,
            max_number_of_wickets = 10,
            total_overs = 20,
        };
        match.home_team_match_order = LineUps.Choose(match.home_team_players);
        match.away_team_match_order = LineUps.Choose(match.away_team_players);
        MatchSimulation.simulateWholeMatch(match, new() { Dice = world.Dice, Clock = TimeProvider.System }, keeps_events: false);
        return match;
    }

    /// <summary>Enters the match for one of the two clubs.</summary>
    Score Enter(LeagueMatch fixture, int club_id, Scorecard scorecard)
    {
        // Innings are stored in the order of batting, so a club's own may be either one.
        var (own, other) = scorecard.First.batting_team_id == club_id
            ? (scorecard.First, scorecard.Second) : (scorecard.Second, scorecard.First);
        var club = world.Clubs[club_id];
        var league = world.Leagues[fixture.LeagueId];
        league.StandingOf(club).Add(own, other, fixture.WinnerId);
        // Players who can't be found any more are skipped.
        foreach (var batsman in own.batting_score_card)
            if (world.Cricketers.Find(batsman.player_id) is { } player) careers.PlayMatch(player, own, other);

        bool has_won = fixture.WinnerId == club_id;
        // With seven divisions, a win pays 15,000 in the seventh and 105,000 in the first. After a
        // tie, neither club is the winner, so nobody is paid.
        int bonus = 15_000 * (Leagues.Divisions + 1 - league.Division);
        if (has_won) world.Bank.Pay(club, bonus, Bank.League, $"Won against {world.Clubs[fixture.OpponentOf(club_id)].Name}");
        world.Reputations.Earn(world.Managers[club.ManagerId], has_won ? 15 : 5);
        world.Notices.Tell(club, $"League, round {fixture.Round + 1}: {fixture.Result}", "MatchSummaryPage", fixture.id);
        return new() { Runs = own.total_runs, Wickets = own.total_wickets, Balls = own.total_balls };
    }

    void SellTickets(LeagueMatch fixture)
    {
        var home = world.Clubs.Change(world.Clubs[fixture.HomeId]);
        // With 2,000 fans, 1,500 seats and a draw of 90, 1,800 want to come, but 1,500 tickets are
        // sold.
        fixture.Tickets = Math.Min(home.Seats, home.Fans * world.Dice.Between(80, 120) / 100);
        world.Bank.Pay(home, fixture.Tickets * TicketPrice, Bank.Stadium, $"{AppHelper.formatNumber(fixture.Tickets)} tickets sold");
        // Changes only after the sale, so this crowd depends on the old number. 1,000 fans become
        // 1,020 after a win, and 980 after a defeat or a tie, but never fewer than 500.
        home.Fans = Math.Max(500, home.Fans * (fixture.WinnerId == home.id ? 102 : 98) / 100);
    }
}
