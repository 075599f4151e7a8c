/*
 * Answers everything around the five-over ladder: the page with three opponents, the start of a
 * match, the tiers, the leaderboard and the matches played. Page is the centre; it settles what is
 * outstanding, fetches the manager's ladder record and builds the rest from it. Card draws every
 * club the same way, for the page and for the leaderboard. Someone who has been away too long is
 * refused by Page until Rejoin has put him back on the ladder.
 */
namespace Vantrel.Server;

/// <summary>The five-over ladder: whom to play, who stands where, and what its tiers bring.</summary>
sealed class LadderArea : Area
{
    /// <summary>
    /// The number of rewarded wins is filled in from the constant, so the text follows when that
    /// changes.
    /// </summary>
    static readonly string rules = $"""
        Your first {Ladder.RewardedWins} wins of each day are rewarded with money, reputation and Glintcoins. The higher your tier, the more there is to win.

        A win lifts your rating, a loss lowers it. The stronger your opponent, the more there is to gain and the less to lose.

        Who leaves a match has lost it.
        """;

    public LadderArea(World world) : base(world)
    {
        On<int, int, int>(ApiHelper.getF5LadderOpponentTeams, Page);
        On<int>(ApiHelper.createF5LadderMatch, (manager, id) => new ChallengeRequestData { match_id = world.FiveOverMatches.Start(manager, id).id });
        On(ApiHelper.joinF5LadderSystem, Rejoin);
        On(ApiHelper.getLadderTierRewardsData, Tiers);
        On<int>(ApiHelper.getF5LadderLeaderBoardData, Leaderboard);
        On(ApiHelper.getCompletedLadderMatchesList, Matches);
    }

    /// <summary>Who names the three teams that he has been offered gets them again; anybody else wants others.</summary>
    F5LadderPageData Page(Manager manager, int team1_id, int team2_id, int team3_id)
    {
        // Has to come before the call to Join below, since that same call is how Rejoin brings a
        // manager back. The second argument tells the game why it was refused.
        if (world.Ladder.HasLeft(manager))
            throw new Refusal("You haven't been on the ladder for more than a season. Join it again to play!", "NEED_TO_REJOIN");
        // Done before the record and the next reward are read, so that the figures on the page
        // include whatever this changes.
        world.FiveOverMatches.PayLeftBehind(manager);

        var club = world.Clubs[manager.ClubId];
        var record = world.Ladder.Join(manager);
        var (money, reputation) = world.Ladder.NextReward(manager);
        // The order counts as well: with 5, 8, 9 on record, asking for 5, 8, 9 keeps them, while
        // 8, 5, 9 or three zeros bring others.
        var opponents = world.Ladder.OpponentsOf(manager, wants_others: !record.OpponentIds.SequenceEqual([team1_id, team2_id, team3_id]));
        return new()
        {
            user_team = Card(club, club),
            opponent_teams_data = opponents.ConvertAll(opponent => Card(opponent, club)),
            rules = rules,
            finance = money,
            mrp = reputation,
            maximum_no_of_reward_winning_matches = Ladder.RewardedWins,
            no_of_reward_winning_matches_left = world.Ladder.RewardedWinsLeft(manager),
            season_finance_limit = Ladder.MoneyOfASeason,
            season_mrp_limit = Ladder.ReputationOfASeason,
            finance_won_in_current_season = record.MoneyOfSeason,
            mrp_won_in_current_season = record.ReputationOfSeason,
            f5_ladder_global_rank = world.Ladder.RankOf(club),
            has_quest = Ladder.IsOnQuest(manager),
            matches_played_count = record.Wins,
            cash_reward_per_match = Ladder.QuestMoney,
            quest_complete_cash_reward = Ladder.QuestEndMoney,
            has_roulette_match = FiveOverMatches.IsNextRoulette(manager),
            f5_quest_data = TaskOf(manager),
        };
    }

    /// <summary>The day's task, as long as it can be done in five-over matches.</summary>
    QuestsF5Data TaskOf(Manager manager)
    {
        // Without a five-over task today, only the time until tomorrow's tasks is sent.
        if (world.DailyTasks.Of(manager).FirstOrDefault(task => task.Type == DailyTasks.FiveOvers) is not { } task)
            return new() { f5_next_quest_timer = world.Clock.SecondsToTomorrow };
        // Capped at what is required, as the collect button tests for equality: 7 done of 5 counts
        // as 5 and shows it.
        int done = Math.Min(task.Done(world.DailyTasks.Today(manager)), task.Of);
        return new()
        {
            f5_quest_name = "Task of the day", f5_quest_description = task.Title, f5_current_progress = done, f5_required_progress = task.Of,
            f5_show_collect_button = done == task.Of,
        };
    }

    /// <summary>
    /// The ratings on the card are those for the ladder: stars come from world.Sixes and replace
    /// what TeamCards may have set, and the tier follows from the club's rating.
    /// </summary>
    Team Card(Club club, Club own)
    {
        var stars = world.Sixes.StarsOf(club);
        var tier = LadderTier.Of(club.Rating);
        var card = TeamCards.Create(club, world);
        (card.batting_stars, card.bowling_stars) = (stars.Batting, stars.Bowling);
        (card.ranking_points, card.tier_name, card.group_position) = (club.Rating, tier.Name, tier.GroupName);
        // The difficulty is seen from the manager's own club, so the same opponent can get another
        // value on someone else's page. For his own card the club is compared with itself.
        card.meter_value = world.Ladder.Difficulty(own, club);
        return card;
    }

    _ResponseDataModel Rejoin(Manager manager)
    {
        world.Ladder.Join(manager);
        return new();
    }

    F5LadderRewardsData Tiers(Manager manager)
    {
        // Takes the lower bound of the first tier in each group; GroupBy keeps the groups in the
        // order in which LadderTier.All first names them. A group whose tiers start at 100 and 200
        // gives 100. There must be at least six groups, since six are read below.
        int[] from = [.. LadderTier.All.GroupBy(tier => tier.Group).Select(group => group.First().From)];
        return new()
        {
            group_1_rp_min = from[0], group_2_rp_min = from[1], group_3_rp_min = from[2],
            group_4_rp_min = from[3], group_5_rp_min = from[4], group_6_rp_min = from[5],
            user_tier_group = LadderTier.Of(world.Clubs[manager.ClubId].Rating).GroupName,
            rewards_data =
            [
                .. LadderTier.All.Reverse().Select(tier => new F5LadderRewards
                {
                    name = tier.Name, group_position = tier.GroupName, minimum_ranking_points = tier.From, maximum_ranking_points = tier.To,
                    finance = tier.Money, mrp = tier.Reputation,
                }),
            ],
        };
    }

    /// <summary>
    /// Every card is rated against the manager's club. The match only serves to tell how far he has
    /// climbed; an id that isn't among his matches gives a change of 0.
    /// </summary>
    F5LadderLeaderBoardData Leaderboard(Manager manager, int match_id)
    {
        var club = world.Clubs[manager.ClubId];
        return new()
        {
            leader_board_teams = world.Ladder.GroupOf(club).ConvertAll(other => Card(other, club)),
            change_in_rank = world.FiveOverMatches.Of(manager).Find(match => match.id == match_id) is { } match ? world.Ladder.Climbed(match) : 0,
        };
    }

    /// <summary>
    /// Matches still being played are left out, so each card shown has a final state.
    /// </summary>
    F5LadderMatches Matches(Manager manager) => new()
    {
        previous_matches =
        [
            .. world.FiveOverMatches.Of(manager).Where(match => match.Status == MatchStatus.Ended).Select(match => FiveOverCards.Create(match, world)),
        ],
    };
}
