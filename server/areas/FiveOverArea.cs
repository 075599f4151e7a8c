namespace Vantrel.Server;

/// <summary>Five-over matches that managers play on their own machines, and who plays in them.</summary>
sealed class FiveOverArea : Area
{
    readonly ApiHelper.Encryption cipher = new(ApiHelper.Encryption.DefaultKey, ApiHelper.Encryption.DefaultIV);

    public FiveOverArea(World world) : base(world)
    {
        On(ApiHelper.f5SetOrder, Squad);
        On(ApiHelper.saveF5Order, SaveSix);
        On<int>(ApiHelper.getF5CaptainModeSimulationData, Begin);
        On<int>(ApiHelper.getSimulationRejoinMatchData, Rejoin);
        On<int>(id => ApiHelper.endCaptainModeF5PoolMatch(id, ""), End);
        On<int>(ApiHelper.forfeitCaptainModeF5Match, GiveUp);
        On<int>(ApiHelper.matchSummaryData, (manager, id) => Summary(manager, world.FiveOverMatches.Of(manager, id)));
        On<int, int>(ApiHelper.f5CollectRewards, (manager, id, _) => Collect(manager, id));
    }

    F5SetOrderData Squad(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var six = world.Sixes.Of(club).ConvertAll(player => player.id);
        var squad = world.SquadOf(club);
        foreach (var player in squad) player.is_selected = six.Contains(player.id);
        return new() { players_data = squad };
    }

    _ResponseDataModel SaveSix(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var chosen = call.Form.Group("players_data").OrderBy(entry => Fields.NumberIn(entry.Key)).Select(entry => Fields.NumberIn(entry.Value)).ToList();
        if (chosen.Distinct().Count() != Sixes.Size || chosen.Count != Sixes.Size) throw new Refusal($"Please select {Sixes.Size} players!");
        if (chosen.Exists(id => !club.PlayerIds.Contains(id))) throw new Refusal("One of them doesn't play for you any more.");
        world.Managers.Change(manager).FiveOvers.PlayerIds = chosen;
        return new() { message = "Changes Saved!" };
    }

    MatchViewPage Begin(Manager manager, int id)
    {
        var match = world.FiveOverMatches.Of(manager, id);
        if (match.Status != FiveOverMatch.Live) throw new Refusal("This match is over.");
        var page = new MatchViewPage { match = Card(match, world), count_of_completed_f5_pool_matches = manager.FiveOvers.Matches };
        (page.finances_to_be_given, page.mrp_to_be_given) = world.Ladder.NextReward(manager);
        var play = page.match;
        (play.home_team_players, play.away_team_players) = (Players(match.HomeId, match.HomeSix), Players(match.AwayId, match.AwaySix));
        play.away_team_match_order = Sixes.Order(play.away_team_players);
        return page;
    }

    /// <summary>Who has sold a player since the match began plays with him once more.</summary>
    List<Player> Players(int club_id, List<int> six)
    {
        var club = world.Clubs[club_id];
        return six.ConvertAll(id => PlayerCards.Create(world.Cricketers[id], club, world.Now));
    }

    /// <summary>A match is played where it began, so one that was cut off can't go on elsewhere.</summary>
    MatchViewPage Rejoin(Manager manager, int id)
    {
        world.FiveOverMatches.GiveUp(manager, world.FiveOverMatches.Of(manager, id));
        throw new Refusal("The match was cut off, so it counts as a loss.");
    }

    MatchSummeryData End(Manager manager, int id)
    {
        var match = world.FiveOverMatches.Of(manager, id);
        var result = CaptainModeResult.Decipher(call.Query["encrypted_data"], cipher);
        var figures = ReportedFigures.Decipher(call.Form["encrypted_batting_positions"], call.Form["encrypted_bowling_positions"], cipher);
        if (result == null || figures == null) throw new Refusal("The result has not arrived whole.");
        world.FiveOverMatches.Report(manager, match, result, figures);
        return Summary(manager, match);
    }

    _ResponseDataModel GiveUp(Manager manager, int id)
    {
        world.FiveOverMatches.GiveUp(manager, world.FiveOverMatches.Of(manager, id));
        return new();
    }

    CollectRewardsResponse Collect(Manager manager, int id)
    {
        world.FiveOverMatches.Collect(manager, world.FiveOverMatches.Of(manager, id));
        return new() { can_user_access_f5_pool = true };
    }

    MatchSummeryData Summary(Manager manager, FiveOverMatch match)
    {
        if (match.Status != FiveOverMatch.Ended) throw new Refusal("This match isn't over yet.");
        var (before, after) = (LadderTier.Of(match.RatingBefore), LadderTier.Of(match.RatingBefore + match.RatingChange));
        return new()
        {
            match = Card(match, world),
            match_summary = match.Innings,
            f5_match_rewards_finance = match.Money,
            f5_match_rewards_mrp = match.Reputation,
            credits_won = match.Glintcoins,
            f5_points_won = match.RatingChange,
            show_f5_pool_rewards = match is { IsWon: true, IsCollected: false },
            is_captain_mode_f5_pool_match = true,
            can_show_performance_for_f5_captain_mode_match = match.Innings.Count > 0,
            is_match_winner = match.IsWon,
            count_of_f5_matches_won = manager.FiveOvers.Wins,
            challenger_team_old_tier_id = before.Number,
            challenger_team_new_tier_id = after.Number,
            animation_image_path = after.Group,
            group_name = after.Name,
            group_level = "You have reached a new tier!",
        };
    }

    public static Match Card(FiveOverMatch match, World world)
    {
        var (home, away) = (world.Clubs[match.HomeId], world.Clubs[match.AwayId]);
        var card = new Match
        {
            id = match.id, type = "F5 Match", match_type_initials = "F5", status = match.Status, has_match_started = true,
            is_f5_captain_mode_match = true, is_f5_ladder_system_match = true, is_f5_captain_mode_live = match.Status == FiveOverMatch.Live,
            start_time = (int)match.StartedAt,
            home_team_id = home.id, home_team_name = home.Name, home_team_club_logo_url = home.Logo, home_team_jersey_type = $"{home.JerseyType}",
            home_team_user_name = world.Managers[home.ManagerId].Name, home_team_region_id = home.RegionId,
            away_team_id = away.id, away_team_name = away.Name, away_team_club_logo_url = away.Logo, away_team_jersey_type = $"{away.JerseyType}",
            away_team_user_name = world.Managers[away.ManagerId].Name, away_team_region_id = away.RegionId,
            is_opponent_team_bot = world.Managers[away.ManagerId].IsComputer,
            max_number_of_players = Sixes.Size, max_number_of_wickets = Sixes.Size - 1,
            winner_team_id = match.Status == FiveOverMatch.Ended ? match.WinnerId : 0,
            result_message = match.Result, mom_name = match.ManOfTheMatch, ladder_ranking_points_change = match.RatingChange,
        };
        foreach (var innings in match.Innings)
        {
            string runs = $"{innings.total}/{innings.wickets}";
            if (innings.team_id == home.id) (card.home_team_performance, card.home_team_overs) = (runs, innings.overs);
            else (card.away_team_performance, card.away_team_overs) = (runs, innings.overs);
        }
        return card;
    }
}
