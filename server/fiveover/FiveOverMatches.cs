/*
 * Takes a ladder match through its life: Start stores it with both sides, Begin hands it to the
 * manager's game, and Report books what the game sends back. Matches that are left or given up are
 * booked as losses through the same Book method, which keeps the rating right. The stored sides
 * double as a flag: as long as they are there, a result can still come in, and Close empties them.
 * Rewards are fixed when the result is booked, but only paid by Pay or PayLeftBehind.
 */
namespace Vantrel.Server;

/// <summary>Five-over matches from their beginning to their reward. They are played in the managers' own games, which report how they went.</summary>
sealed class FiveOverMatches(World world) : IHappening
{
    /// <summary>A match that nobody has finished by then is lost.</summary>
    const long LongestMatch = 2 * WorldClock.Day;

    /// <summary>
    /// Start removes all but the newest 29 before it adds one, which makes 30.
    /// </summary>
    const int KeptOfAManager = 30;
    const int ExperienceOfAMatch = 5;

    /// <summary>
    /// The moment at which the oldest live match runs out, or the largest possible number if none
    /// is live.
    /// </summary>
    public long Due => world.FiveOvers.Where(match => match.Status == MatchStatus.Live).Select(EndOf).DefaultIfEmpty(long.MaxValue).Min();

    static long EndOf(FiveOverMatch match) => match.StartedAt + LongestMatch;

    public void Happen()
    {
        // The list is copied first, because Leave can remove matches from the table.
        foreach (var match in world.FiveOvers.Where(match => match.Status == MatchStatus.Live && EndOf(match) <= world.Now).ToList()) Leave(match);
    }

    /// <summary>Newest first.</summary>
    public List<FiveOverMatch> Of(Manager manager) => [.. world.FiveOvers.Where(match => match.HomeId == manager.ClubId).Reverse()];

    /// <summary>
    /// A match of somebody else gets the same refusal as one that doesn't exist.
    /// </summary>
    public FiveOverMatch Find(Manager manager, int id) =>
        world.FiveOvers.Find(id) is { } match && match.HomeId == manager.ClubId ? match : throw new Refusal("There is no such match of yours.");

    /// <summary>Both kinds of match take turns.</summary>
    public static bool IsNextRoulette(Manager manager) => manager.FiveOvers.Matches % 2 == 1;

    /// <summary>From his second match on. A wheel has no use for stars that are added.</summary>
    static bool HasElixir(Manager manager) => manager.FiveOvers.Matches > 0 && !IsNextRoulette(manager);

    /// <summary>Who starts a match doesn't play the one before any more.</summary>
    public FiveOverMatch Start(Manager manager, int opponent_id)
    {
        // The list of opponents is only emptied in Begin, so a manager who hasn't begun a match
        // can still pick another opponent.
        if (!manager.FiveOvers.OpponentIds.Contains(opponent_id)) throw new Refusal("This team can't play you now. Please choose another one!");
        foreach (var left in Of(manager).Where(match => match.Status == MatchStatus.Live)) Leave(left);
        foreach (var old in Of(manager).Skip(KeptOfAManager - 1)) world.FiveOvers.Remove(old);
        var (home, away) = (world.Clubs[manager.ClubId], world.Clubs[opponent_id]);
        return world.FiveOvers.Add(new()
        {
            id = world.FiveOvers.Count == 0 ? FiveOverMatch.FirstId : 0,
            HomeId = home.id,
            AwayId = away.id,
            StartedAt = world.Now,
            PitchId = Pitches.Any(world.Dice),
            HomeSix = SixOf(home),
            AwaySix = SixOf(away),
        });
    }

    List<Player> SixOf(Club club) => world.Sixes.Of(club).ConvertAll(player => PlayerCards.Create(player, club, world.Now));

    public Match Begin(FiveOverMatch match)
    {
        if (match.Status != MatchStatus.Live) throw new Refusal("This match is over.");
        // The game may ask for a live match again. Only the first request uses up the opponents,
        // and later ones leave any new list alone.
        if (!match.HasBegun)
        {
            world.FiveOvers.Change(match).HasBegun = true;
            world.Managers.Change(ManagerOf(match)).FiveOvers.OpponentIds = [];
        }
        var card = FiveOverCards.CreateForPlay(match, world);
        // Matches doesn't count the current match yet, because Book raises it at the end. With 0
        // there is no elixir, with 1 it's the wheel's turn, with 2 there is elixir, with 3 there
        // is none again.
        card.show_elixir_in_f5 = HasElixir(ManagerOf(match));
        return card;
    }

    /// <summary>
    /// The match counts as a loss until its result comes in after all, which can take its time when the game can't reach the
    /// server. One that has never begun is forgotten.
    /// </summary>
    void Leave(FiveOverMatch match)
    {
        if (!match.HasBegun)
        {
            world.FiveOvers.Remove(match);
            return;
        }
        // The sides stay in place, unlike in GiveUp, so that Report can still replace this loss.
        Lose(match);
        Tell(match, $"Your five-over match against {world.Clubs[match.AwayId].Name} was cut off, so it counts as a loss.");
    }

    public void GiveUp(FiveOverMatch match)
    {
        if (match.Status != MatchStatus.Live) return;
        Lose(match);
        // Without the sides, Report ignores a result that arrives later.
        Close(match);
    }

    void Lose(FiveOverMatch match) => Book(match, match.AwayId, $"{world.Clubs[match.AwayId].Name} wins: the match was given up");

    /// <summary>Books what the manager's game reports, once.</summary>
    public void Report(FiveOverMatch match, CaptainModeResult result, ReportedFigures figures)
    {
        // Empty sides mean that the match was given up or already reported.
        if (match.HomeSix.Count == 0) return;
        var played = FiveOverCards.CreateForPlay(match, world);
        ReportedMatch.Enter(played, result, figures);

        var report = new MatchReport(played);
        bool home_first = played.first_innings.is_home_team;
        // In batting order: if the opponent bats first, the calls are made with false and then
        // with true.
        world.FiveOvers.Change(match).Innings = [report.Summary(home_first, Sixes.Size), report.Summary(!home_first, Sixes.Size)];
        match.ManOfTheMatch = report.ManOfTheMatch().name;
        // Players who no longer exist give null, which OfType drops.
        match.Experience = [.. match.HomeSix.Select(player => GiveExperience(player.id)).OfType<PlayerLevelLog>()];
        // Has to be read before Book, which sets the status to ended in any case.
        bool was_left = match.Status == MatchStatus.Ended;
        // The reward is worked out before Book moves the ratings for this result, because the
        // number of Glintcoins depends on how strong the opponent is.
        if (played.winner_team_id == match.HomeId) Reward(match);
        else match.LossReasons = LossReasons.Of(played);
        Book(match, played.winner_team_id, played.result_message);
        // Has to follow Book, since IsWon looks at the status and the winner set there.
        world.DailyTasks.AddFiveOver(ManagerOf(match), match.IsWon, result.home_team_total, result.away_team_wickets);
        if (was_left) Tell(match, $"The result of your five-over match has come in after all: {match.Result}.");
        Close(match);
    }

    /// <summary>Enters the result on the ladder. A loss that was booked before, because the match seemed to be left, is taken back.</summary>
    void Book(FiveOverMatch match, int winner_id, string result)
    {
        var (home, away) = (world.Clubs[match.HomeId], world.Clubs[match.AwayId]);
        // An ended match only gets here if Leave booked it as a loss. If that loss cost 8 points
        // and the late win brings 12, the ladder is moved by 8 and then by 12. The match was
        // counted back then, so Matches stays as it is.
        if (match.Status == MatchStatus.Ended) world.Ladder.Move(home, away, -match.RatingChange);
        else world.Managers.Change(ManagerOf(match)).FiveOvers.Matches++;
        (world.FiveOvers.Change(match).Status, match.WinnerId, match.Result) = (MatchStatus.Ended, winner_id, result);
        // Read after the old change is taken back, so the new change is worked out as if the loss
        // had never been booked.
        match.RatingBefore = home.Rating;
        match.RatingChange = Ladder.ChangeOfManager(home.Rating, away.Rating, winner_id == home.id ? 1 : winner_id == Match.NoTeam ? .5 : 0);
        world.Ladder.Move(home, away, match.RatingChange);
    }

    void Reward(FiveOverMatch match)
    {
        var manager = ManagerOf(match);
        (match.Money, match.Reputation) = world.Ladder.NextReward(manager);
        // Asked before the win is counted below: one left means that this is the day's last
        // rewarded win.
        if (world.Ladder.RewardedWinsLeft(manager) == 1) match.Bonus = DailyTasks.RewardForWins;
        // Glintcoins are still 0 here, so they depend on money or reputation being due. A
        // difficulty of .39 gives 1, both .4 and .6 give 2, and .61 gives 3.
        if (match.HasReward)
            match.Glintcoins = world.Ladder.Difficulty(world.Clubs[match.HomeId], world.Clubs[match.AwayId]) switch { < .4f => 1, <= .6f => 2, _ => 3 };
        var record = world.Ladder.Join(world.Managers.Change(manager));
        record.Wins++;
        // The season's sums grow when a match is won, not when it is paid, so rewards that are
        // still waiting count as well.
        record.MoneyOfSeason += match.Money;
        record.ReputationOfSeason += match.Reputation;
    }

    PlayerLevelLog? GiveExperience(int player_id)
    {
        if (world.Cricketers.Find(player_id) is not { } player) return null;
        // Experience stops at the maximum: a player who is 2 points short of it gains only 2.
        world.Cricketers.Change(player).Experience = Math.Min(Ratings.MostPoints, player.Experience + ExperienceOfAMatch);
        return new() { player_id = player.id, player_name = player.Name, skill_type = "experience", skill_increase = ExperienceOfAMatch };
    }

    /// <summary>Nothing can come in any more.</summary>
    static void Close(FiveOverMatch match) => (match.HomeSix, match.AwaySix) = ([], []);

    /// <summary>Pays what a match has brought, once.</summary>
    public void Pay(FiveOverMatch match)
    {
        // Makes repeated calls harmless, whether the manager collects the reward or PayLeftBehind
        // does it for him.
        if (match.IsPaid || !match.HasReward) return;
        var manager = world.Managers.Change(ManagerOf(match));
        world.FiveOvers.Change(match).IsPaid = true;
        manager.Glintcoins += match.Glintcoins;
        var club = world.Clubs[match.HomeId];
        world.Bank.Pay(club, match.Money, Bank.FiveOvers, $"Won against {world.Clubs[match.AwayId].Name}");
        world.Bank.Pay(club, match.Bonus, Bank.FiveOvers, $"{DailyTasks.Wins} five-over wins in a day");
        world.Reputations.Earn(manager, match.Reputation);
    }

    /// <summary>Pays what the manager hasn't collected, and tells him.</summary>
    public void PayLeftBehind(Manager manager)
    {
        foreach (var match in Of(manager).Where(match => match.HasReward && !match.IsPaid))
        {
            Pay(match);
            Tell(match, $"You have got your rewards for the win against {world.Clubs[match.AwayId].Name}.");
        }
    }

    /// <summary>
    /// A match only stores clubs, so the manager is found through the home club, which is always
    /// his.
    /// </summary>
    Manager ManagerOf(FiveOverMatch match) => world.Managers[world.Clubs[match.HomeId].ManagerId];

    void Tell(FiveOverMatch match, string news) => world.Notices.Tell(world.Clubs[match.HomeId], news, "MatchSummaryPage", match.id);
}
