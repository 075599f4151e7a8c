namespace Vantrel.Server;

/// <summary>The five-over ladder: whom to play, who stands where, and what its tiers bring.</summary>
sealed class LadderArea : Area
{
    const int PlacesShown = 50, MatchesShown = 20;

    const string Rules = """
        Each day your first three wins are rewarded: with money, reputation and Glintcoins.

        A win lifts your rating, a loss lowers it. The stronger your opponent, the more there is to win and the less to lose.

        Who leaves a match has lost it.
        """;

    public LadderArea(World world) : base(world)
    {
        On<int, int, int>(ApiHelper.getF5LadderOpponentTeams, Page);
        On<int>(ApiHelper.createF5LadderMatch, Start);
        On(ApiHelper.joinF5LadderSystem, manager => new());
        On(ApiHelper.getLadderTierRewardsData, Tiers);
        On<int>(ApiHelper.getF5LadderLeaderBoardData, Leaderboard);
        On(ApiHelper.getCompletedLadderMatchesList, Matches);
    }

    F5LadderPageData Page(Manager manager, int first, int second, int third)
    {
        world.FiveOverMatches.EndForgotten(manager);
        world.FiveOverMatches.CollectForgotten(manager);
        var club = world.Clubs[manager.ClubId];
        var offered = new[] { first, second, third }.Distinct().Select(world.Clubs.Find).OfType<Club>().Where(other => other != club).ToList();
        if (offered.Count < 3) offered = world.Ladder.Offer(club);

        var (money, reputation) = world.Ladder.NextReward(manager);
        var (money_won, reputation_won) = world.Ladder.WonThisSeason(manager);
        return new()
        {
            user_team = Card(club, club),
            opponent_teams_data = offered.ConvertAll(other => Card(other, club)),
            rules = Rules,
            finance = money,
            mrp = reputation,
            maximum_no_of_reward_winning_matches = Ladder.RewardedWins,
            no_of_reward_winning_matches_left = world.Ladder.RewardedWinsLeft(manager),
            season_finance_limit = Ladder.MoneyOfASeason,
            season_mrp_limit = Ladder.ReputationOfASeason,
            finance_won_in_current_season = money_won,
            mrp_won_in_current_season = reputation_won,
            f5_ladder_global_rank = world.Ladder.RankOf(club),
            has_quest = Ladder.IsOnQuest(manager),
            matches_played_count = manager.FiveOvers.Wins,
            cash_reward_per_match = Ladder.QuestMoney,
            quest_complete_cash_reward = Ladder.QuestEndMoney,
            has_roulette_match = FiveOverMatches.IsNextRoulette(manager),
        };
    }

    Team Card(Club club, Club own)
    {
        var (batting, bowling) = Sixes.Stars(world.Sixes.Of(club));
        var tier = LadderTier.Of(club.Rating);
        var manager = world.Managers[club.ManagerId];
        return new()
        {
            id = club.id,
            name = club.Name,
            club_logo_url = club.Logo,
            is_bot = manager.IsComputer,
            user = new() { id = manager.id, user_name = manager.Name, team_id = club.id, team_name = club.Name, club_logo_url = club.Logo, manager_level = Reputations.LevelOf(manager) },
            batting_stars = batting,
            bowling_stars = bowling,
            ranking_points = club.Rating,
            tier_name = tier.Name,
            group_position = tier.Group,
            meter_value = club == own ? .5f : world.Ladder.Difficulty(own, club),
            region_name = club.Region,
        };
    }

    ChallengeRequestData Start(Manager manager, int opponent_team_id) => new()
    {
        match_id = world.FiveOverMatches.Start(manager, world.Clubs.Find(opponent_team_id) ?? throw new Refusal("This opponent isn't there any more.")).id,
    };

    F5LadderRewardsData Tiers(Manager manager)
    {
        int[] from = [.. LadderTier.All.GroupBy(tier => tier.GroupNumber).Select(group => group.First().From)];
        return new()
        {
            group_1_rp_min = from[0], group_2_rp_min = from[1], group_3_rp_min = from[2],
            group_4_rp_min = from[3], group_5_rp_min = from[4], group_6_rp_min = from[5],
            user_tier_group = LadderTier.Of(world.Clubs[manager.ClubId].Rating).Group,
            rewards_data =
            [
                .. LadderTier.All.Reverse().Select(tier => new F5LadderRewards
                {
                    name = tier.Name, group_position = tier.Group, minimum_ranking_points = tier.From, maximum_ranking_points = tier.To,
                    finance = tier.Money, mrp = tier.Reputation,
                }),
            ],
        };
    }

    /// <summary>The clubs of the manager's group, or those around him where they are many.</summary>
    F5LadderLeaderBoardData Leaderboard(Manager manager, int match_id)
    {
        var club = world.Clubs[manager.ClubId];
        var ranked = world.Clubs.OrderByDescending(other => other.Rating).ThenBy(other => other.id).ToList();
        int climbed = 0;
        if (world.FiveOvers.Find(match_id) is { } match && match.HomeId == club.id)
            climbed = world.Clubs.Count(other => other != club && other.Rating > match.RatingBefore) - world.Clubs.Count(other => other.Rating > club.Rating);
        int first = Math.Clamp(ranked.IndexOf(club) - PlacesShown / 2, 0, Math.Max(0, ranked.Count - PlacesShown));
        return new() { leader_board_teams = [.. ranked.Skip(first).Take(PlacesShown).Select(other => Card(other, club))], change_in_rank = climbed };
    }

    F5LadderMatches Matches(Manager manager) => new()
    {
        previous_matches =
        [
            .. world.FiveOvers.Where(match => match.HomeId == manager.ClubId && match.Status == FiveOverMatch.Ended)
                .Reverse().Take(MatchesShown).Select(match => FiveOverArea.Card(match, world)),
        ],
    };
}
