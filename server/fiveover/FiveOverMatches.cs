namespace Vantrel.Server;

/// <summary>Five-over matches from their beginning to their reward.</summary>
sealed class FiveOverMatches(World world)
{
    /// <summary>Real seconds after which a match that nobody has finished is lost.</summary>
    const int LongestMatch = 30 * 60;

    const int Wickets = 5, Balls = 30, MostRunsOfABall = 6;

    public FiveOverMatch? LiveOf(Manager manager) =>
        world.FiveOvers.FirstOrDefault(match => match.HomeId == manager.ClubId && match.Status == FiveOverMatch.Live);

    /// <summary>The match of that number, if it is one of his.</summary>
    public FiveOverMatch Of(Manager manager, int id) =>
        world.FiveOvers.Find(id) is { } match && match.HomeId == manager.ClubId ? match : throw new Refusal("This match isn't yours.");

    /// <summary>One match at a time: who starts another has given up the one before.</summary>
    public FiveOverMatch Start(Manager manager, Club opponent)
    {
        if (opponent.id == manager.ClubId) throw new Refusal("You can't play against yourself.");
        if (LiveOf(manager) is { } left) GiveUp(manager, left);
        var club = world.Clubs[manager.ClubId];
        return world.FiveOvers.Add(new()
        {
            HomeId = club.id, AwayId = opponent.id, StartedAt = world.Clock.Unix, RatingBefore = club.Rating,
            HomeSix = Ids(club), AwaySix = Ids(opponent), IsRoulette = IsNextRoulette(manager),
        });
    }

    /// <summary>Both kinds of match take turns.</summary>
    public static bool IsNextRoulette(Manager manager) => manager.FiveOvers.Matches % 2 == 1;

    List<int> Ids(Club club) => world.Sixes.Of(club).ConvertAll(player => player.id);

    /// <summary>Whoever left a match long ago has lost it.</summary>
    public void EndForgotten(Manager manager)
    {
        if (LiveOf(manager) is { } match && world.Clock.Unix - match.StartedAt > LongestMatch) GiveUp(manager, match);
    }

    public void GiveUp(Manager manager, FiveOverMatch match)
    {
        if (match.Status != FiveOverMatch.Live) return;
        var opponent = world.Clubs[match.AwayId];
        End(manager, match, opponent.id, $"{opponent.Name} win: the match was given up");
        world.Notices.Tell(world.Clubs[match.HomeId], $"You left your five-over match against {opponent.Name}, so it counts as a loss.", "F5PoolPage");
    }

    /// <summary>Books the result that the manager's game reports, once. What can't have happened is refused.</summary>
    public void Report(Manager manager, FiveOverMatch match, CaptainModeResult result, ReportedFigures figures)
    {
        if (match.Status != FiveOverMatch.Live) return;
        var (home, away) = (world.Clubs[match.HomeId], world.Clubs[match.AwayId]);
        bool home_first = result.first_batting_team == home.id;
        if (!home_first && result.first_batting_team != away.id) throw Impossible("nobody batted first");

        var first = new Side(match, figures, result, is_home: home_first);
        var second = new Side(match, figures, result, is_home: !home_first);
        first.Check(result.first_innings_balls_bowled, target: null);
        second.Check(result.second_innings_balls_bowled, target: first.Runs + 1);
        int winner = first.Runs == second.Runs ? Match.NoTeam : first.Runs > second.Runs == home_first ? home.id : away.id;
        if (result.winner_id != winner) throw Impossible("the wrong side has won");

        var names = home_first ? (home.Name, away.Name) : (away.Name, home.Name);
        match.Innings = [first.Summary(names.Item1, result.first_innings_balls_bowled, world), second.Summary(names.Item2, result.second_innings_balls_bowled, world)];
        match.ManOfTheMatch = ManOfTheMatch(match, winner);
        End(manager, match, winner, Match.ResultInWords(names.Item1, first.Runs, names.Item2, second.Runs, Wickets - second.Wickets));
    }

    void End(Manager manager, FiveOverMatch match, int winner, string result)
    {
        var (home, away) = (world.Clubs[match.HomeId], world.Clubs[match.AwayId]);
        (world.FiveOvers.Change(match).Status, match.WinnerId, match.Result) = (FiveOverMatch.Ended, winner, result);
        match.RatingChange = Ladder.Change(home.Rating, away.Rating, winner == home.id ? 1 : winner == Match.NoTeam ? .5 : 0);
        world.Clubs.Change(home).Rating += match.RatingChange;
        if (!world.IsManaged(away.id)) world.Clubs.Change(away).Rating = Math.Max(0, away.Rating - match.RatingChange);
        world.Managers.Change(manager).FiveOvers.Matches++;
        if (winner == home.id)
        {
            (match.Money, match.Reputation) = world.Ladder.NextReward(manager);
            if (match.Money > 0 || match.Reputation > 0) match.Glintcoins = world.Ladder.Difficulty(home, away) switch { < .4f => 1, <= .6f => 2, _ => 3 };
            world.Ladder.CountWin(manager, match.Money, match.Reputation);
        }
        world.DailyTasks.AddFiveOver(manager, winner == home.id,
            match.Innings.Find(innings => innings.team_id == home.id)?.total ?? 0, match.Innings.Find(innings => innings.team_id == away.id)?.wickets ?? 0);
    }

    /// <summary>Pays what a match has brought. It is paid once, however often it is asked for.</summary>
    public void Collect(Manager manager, FiveOverMatch match)
    {
        if (match.IsCollected || match.Status != FiveOverMatch.Ended) return;
        world.FiveOvers.Change(match).IsCollected = true;
        world.Managers.Change(manager).Glintcoins += match.Glintcoins;
        world.Bank.Pay(world.Clubs[manager.ClubId], match.Money, Bank.FiveOvers, $"Win against {world.Clubs[match.AwayId].Name}");
        world.Reputations.Earn(manager, match.Reputation);
    }

    /// <summary>What has been won and not been fetched, because the game was closed before.</summary>
    public void CollectForgotten(Manager manager)
    {
        foreach (var match in world.FiveOvers.Where(match => match.HomeId == manager.ClubId && match is { Status: FiveOverMatch.Ended, IsCollected: false }).ToList())
            Collect(manager, match);
    }

    static string ManOfTheMatch(FiveOverMatch match, int winner)
    {
        const int RunsThatAWicketIsWorth = 20;
        return (
            from innings in match.Innings
            where winner == Match.NoTeam || innings.team_id == winner
            from line in innings.batsmen.Select(batsman => (batsman.player_name, Worth: batsman.runs_scored))
                .Concat(innings.bowlers.Select(bowler => (bowler.player_name, Worth: RunsThatAWicketIsWorth * bowler.wickets)))
            group line.Worth by line.player_name into player
            orderby player.Sum() descending
            select player.Key).FirstOrDefault("");
    }

    static Refusal Impossible(string why) => new($"This result can't be counted: {why}.");

    /// <summary>An innings as it was reported.</summary>
    sealed class Side(FiveOverMatch match, ReportedFigures figures, CaptainModeResult result, bool is_home)
    {
        readonly List<BattingPosition> batting = is_home ? figures.home_batting : figures.away_batting;
        readonly List<BowlingPosition> bowling = is_home ? figures.home_bowling : figures.away_bowling;
        readonly List<int> six = is_home ? match.HomeSix : match.AwaySix;

        public int Runs => is_home ? result.home_team_total : result.away_team_total;
        public int Wickets => is_home ? result.home_team_wickets : result.away_team_wickets;

        /// <param name="target">The score that ends a chase.</param>
        public void Check(int balls, int? target)
        {
            if (batting.Any(batsman => !six.Contains(batsman.player_id)) || bowling.Any(bowler => !six.Contains(bowler.player_id)))
                throw Impossible("somebody played who wasn't in the side");
            if (balls is < 0 or > Balls || Wickets is < 0 or > FiveOverMatches.Wickets || Runs < 0 || Runs > balls * MostRunsOfABall)
                throw Impossible("no five overs go like this");
            if (batting.Sum(batsman => batsman.runs_scored) != Runs || batting.Sum(batsman => batsman.balls_faced) != balls)
                throw Impossible("the score isn't what the batsmen made");
            if (balls < Balls && Wickets < FiveOverMatches.Wickets && !(Runs >= target)) throw Impossible("it isn't over yet");
            if (Runs >= target + MostRunsOfABall) throw Impossible("a chase ends at its target");
        }

        public MatchSummary Summary(string name, int balls, World world) => new()
        {
            team_id = is_home ? match.HomeId : match.AwayId,
            team_name = name,
            total = Runs,
            wickets = Wickets,
            overs = AppHelper.oversFromBalls(balls),
            batsmen =
            [
                .. batting.OrderByDescending(batsman => batsman.runs_scored).Select(batsman => new MatchTeamSummaryPlayer
                {
                    player_id = batsman.player_id, player_name = world.Cricketers[batsman.player_id].Name,
                    runs_scored = batsman.runs_scored, balls_faced = batsman.balls_faced, is_not_out = batsman.batting_status == 1,
                }),
            ],
            bowlers =
            [
                .. bowling.OrderByDescending(bowler => bowler.wickets_taken).ThenBy(bowler => bowler.runs_given).Select(bowler => new MatchTeamSummaryPlayer
                {
                    player_id = bowler.player_id, player_name = world.Cricketers[bowler.player_id].Name,
                    wickets = bowler.wickets_taken, runs_conceded = bowler.runs_given,
                }),
            ],
        };
    }
}
