namespace Vantrel.Server;

/// <summary>
/// What managers make of the world cup: for each match day they put an eleven together out of all clubs that play, and win when their players
/// do well.
/// </summary>
sealed class FantasyLeague(World world)
{
    const int Batsmen = ClubRules.FantasyBatsmen, Bowlers = ClubRules.FantasyBowlers;

    /// <summary>What a player scores.</summary>
    public const int PointsOfARun = 1, PointsOfAWicket = 20, PointsOfACatch = 8, PointsOfTheBest = 25;

    /// <summary>So many who bat, and so many who bowl, are shown as the best of all.</summary>
    const int Best = 30;

    /// <summary>How much those err who choose by the stars of the players.</summary>
    const float Luck = .6f;

    /// <summary>The world cup that is played or was played last; null before the first draw.</summary>
    public Cup? Cup => world.CupsOf[(WorldCup.Kind, 0)].FindLast(cup => !cup.IsOpen);

    /// <summary>The one that comes after it.</summary>
    public Cup NextCup => world.CupRounds.Open(world.MatchKinds.Find<WorldCup>());

    /// <summary>Match days whose elevens can be chosen, or were chosen, the first one first.</summary>
    public List<FantasyDay> Days => Cup is { } cup ? world.FantasyDaysOf[cup.Id] : [];

    /// <summary>Whether this cup still has a match day that hasn't begun.</summary>
    public bool HasMoreDays => Cup is { IsOver: false } cup && !(Days is [.., var last] && last.Round == cup.Rounds - 1 && !IsOpen(last));

    public string NameOf(FantasyDay day) => NameOf(world.Cups[day.CupId], day.Round);

    /// <summary>All matches of a round.</summary>
    public string NameOf(Cup cup, int round) => round < world.CupRounds.KindOf(cup).GroupRounds ? $"Match day {round + 1}"
        : Format.Capitalized(world.CupRounds.NameOf(cup, round)) + (round < cup.Rounds - 1 ? "s" : "");

    public bool IsOpen(FantasyDay day) => world.Now < day.StartsAt;

    /// <summary>The clubs whose players can be chosen.</summary>
    public List<Club> ClubsOf(FantasyDay day) =>
    [
        .. from tie in world.TiesIn[(day.CupId, day.Round)]
           from entryId in new[] { tie.HomeId, tie.AwayId }
           select world.Clubs[world.CupEntries[entryId].ClubId],
    ];

    public static bool Bats(Cricketer player) => Squads.RoleOf(player) != Role.Bowler;

    public static float StarsOf(Cricketer player) => Bats(player) ? Ratings.Batting(player) : Ratings.Bowling(player);

    /// <summary>The best come first.</summary>
    public List<Cricketer> PlayersOf(Club club) => [.. world.ReadyOf(club).OrderByDescending(Bats).ThenByDescending(StarsOf)];

    /// <summary>Those of a match day who have most stars.</summary>
    public List<Cricketer> BestOf(FantasyDay day) =>
    [
        .. from player in ClubsOf(day).SelectMany(PlayersOf)
           group player by Bats(player) into alike
           orderby alike.Key descending
           from player in alike.OrderByDescending(StarsOf).Take(Best)
           select player,
    ];

    public FantasySquad? Of(Manager manager, FantasyDay day) => world.FantasySquadsOf[day.Id].Find(squad => squad.ManagerId == manager.Id);

    /// <summary>Whoever plays in it needs an eleven for each match day.</summary>
    public DashboardUrgentTask? TaskOf(Manager manager)
    {
        var days = Days;
        return days is not [.., var last] || !IsOpen(last) || HasEleven(last) || !days.Exists(HasEleven) ? null : new()
        {
            Type = "FANTASY_ELEVEN", Title = "Choose your fantasy eleven", IconPath = "LevelUp/players", PrefabPath = PageNames.FantasyLeague,
            TimeLeft = world.Clock.SecondsTo(last.StartsAt),
        };

        bool HasEleven(FantasyDay day) => Of(manager, day) is { Players.Count: > 0 };
    }

    /// <summary>A manager's last eleven in the same cup.</summary>
    FantasySquad? LastBefore(FantasyDay day, Manager manager) => world.FantasyDaysOf[day.CupId].Where(before => before.Round < day.Round)
        .Select(before => Of(manager, before)).LastOrDefault(squad => squad is { Players.Count: > 0 });

    /// <summary>Those of it who still play.</summary>
    public List<Cricketer> Remaining(Manager manager, FantasyDay day)
    {
        var last = LastBefore(day, manager);
        return last == null ? [] : [.. ClubsOf(day).SelectMany(PlayersOf)
            .Where(player => last.Players.Exists(one => one.PlayerId == player.Id && one.Bats == Bats(player)))];
    }

    /// <summary>What a manager has for a match day that hasn't begun yet.</summary>
    public FantasySquad Change(Manager manager, FantasyDay day)
    {
        if (!IsOpen(day)) throw new Refusal("This match day has begun. Choose for the next one!");
        return Of(manager, day) is { } squad ? world.FantasySquads.Change(squad) : world.FantasySquads.Add(new() { DayId = day.Id, ManagerId = manager.Id });
    }

    /// <param name="playerIds">In the order in which they are shown.</param>
    public void Choose(Manager manager, FantasyDay day, IEnumerable<int> playerIds)
    {
        var clubs = ClubsOf(day).Select(club => club.Id).ToHashSet();
        var players = playerIds.Distinct().Select(id => world.Cricketers.Find(id) is { } player && clubs.Contains(player.ClubId) ? player
            : throw new Refusal($"{Called(id)} doesn't play on this match day. Choose somebody else!")).ToList();
        if (players.Count > Batsmen + Bowlers) throw new Refusal(Refusals.TooMany(Batsmen + Bowlers, "players"));
        if (players.Count(Bats) > Batsmen) throw new Refusal(Refusals.TooMany(Batsmen, "batsmen"));
        if (players.Count(player => !Bats(player)) > Bowlers) throw new Refusal(Refusals.TooMany(Bowlers, "bowlers"));
        var squad = Change(manager, day);
        // he who led the last eleven goes on
        if (squad.CaptainId == 0) squad.CaptainId = LastBefore(day, manager)?.CaptainId ?? 0;
        Enter(squad, players);

        // he may have been chosen before he left his club, or the game
        string Called(int id) => world.Cricketers.Find(id)?.Name ?? Of(manager, day)?.Players.Find(one => one.PlayerId == id)?.Name ?? "One of these players";
    }

    /// <summary>Somebody always leads them.</summary>
    static void Enter(FantasySquad squad, List<Cricketer> players)
    {
        squad.Players = players.ConvertAll(player => new FantasyPick { PlayerId = player.Id, Name = player.Name, Bats = Bats(player) });
        if (!players.Exists(player => player.Id == squad.CaptainId)) squad.CaptainId = players.MaxBy(StarsOf)?.Id ?? 0;
    }

    public void Appoint(Manager manager, FantasyDay day, int playerId)
    {
        var squad = Change(manager, day);
        if (!squad.Players.Exists(player => player.PlayerId == playerId)) throw new Refusal(Refusals.NoFantasySquad);
        squad.CaptainId = playerId;
    }

    /// <summary>All who have chosen somebody, the best first.</summary>
    /// <param name="inGroup">0: all. Whoever has joined a group is in it at once, and can still choose until the day begins.</param>
    public List<FantasyRank> Ranking(FantasyDay day, int inGroup = 0)
    {
        var now = PointsNow(day);
        return Rank(
            from squad in world.FantasySquadsOf[day.Id]
            where inGroup == 0 ? squad.Players.Count > 0 : squad.Group == inGroup && (squad.Players.Count > 0 || IsOpen(day))
            select new FantasyRank(squad.ManagerId, squad.PointsWith(now)));
    }

    /// <summary>Where a manager stands in a ranking, such as "3rd of 20"; empty: he isn't in it.</summary>
    public static string PlaceIn(List<FantasyRank> ranking, int managerId) =>
        ranking.FindIndex(one => one.ManagerId == managerId) is >= 0 and var place ? $"{Ordinal.Of(place + 1)} of {ranking.Count}" : "";

    /// <summary>The same for all match days of a cup.</summary>
    public List<FantasyRank> Ranking(Cup cup) => Rank(
        from day in world.FantasyDaysOf[cup.Id]
        let now = PointsNow(day)
        from squad in world.FantasySquadsOf[day.Id]
        where squad.Players.Count > 0 && !IsOpen(day)
        group squad.PointsWith(now) by squad.ManagerId into all
        select new FantasyRank(all.Key, all.Sum()));

    static List<FantasyRank> Rank(IEnumerable<FantasyRank> all) => [.. all.OrderByDescending(one => one.Points).ThenBy(one => one.ManagerId)];

    /// <summary>A round of the world cup is planned.</summary>
    public void Open(Cup cup)
    {
        var ties = world.TiesIn[(cup.Id, cup.Round)];
        var day = world.FantasyDays.Add(new() { CupId = cup.Id, Round = cup.Round, StartsAt = ties.Min(tie => tie.StartsAt) });
        if (cup.Round == 0) Begin(cup);
        LetComputersChoose(day);
    }

    /// <summary>A new cup: who has played in the last one hears of it, and so do those who don't know the league yet.</summary>
    void Begin(Cup cup)
    {
        var before = world.FantasyDays.Where(day => day.CupId != cup.Id).ToList();
        foreach (int managerId in before.SelectMany(day => world.FantasySquadsOf[day.Id]).Select(squad => squad.ManagerId).Distinct())
            world.Notices.Tell(world.Managers[managerId], "A new world cup begins. Choose your eleven for its first match day!", PageNames.FantasyLeague);
        foreach (var day in before)
        {
            foreach (var squad in world.FantasySquadsOf[day.Id]) world.FantasySquads.Remove(squad);
            world.FantasyDays.Remove(day);
        }
        foreach (var manager in world.Managers.Where(IsOpenTo).ToList()) world.Popups.Open(manager, NewsKind.FantasyLeague);
    }

    /// <summary>Newcomers have enough to do without it.</summary>
    public static bool IsOpenTo(Manager manager) => !manager.IsComputer && Reputations.Opens(manager, Feature.Tournaments);

    /// <summary>The warm and the eager ones take part. They look for stars, and each sees them differently.</summary>
    void LetComputersChoose(FantasyDay day)
    {
        // of each club those who are likely to play
        var players = (
            from club in ClubsOf(day)
            from alike in PlayersOf(club).GroupBy(Bats)
            from player in alike.Take(alike.Key ? Batsmen : Bowlers)
            select (Player: player, Bats: alike.Key, Stars: StarsOf(player))).ToList();
        foreach (var manager in world.Managers.Where(TakesPart).ToList())
        {
            var seen = players.OrderByDescending(one => one.Stars * (1 + Luck * world.Dice.Part())).ToList();
            var chosen = seen.Where(one => one.Bats).Take(Batsmen).Concat(seen.Where(one => !one.Bats).Take(Bowlers)).Select(one => one.Player);
            Enter(world.FantasySquads.Add(new() { DayId = day.Id, ManagerId = manager.Id, CaptainId = seen[0].Player.Id }), [.. chosen]);
        }
    }

    bool TakesPart(Manager manager) =>
        manager.IsComputer && Tempers.Of(manager) is Temper.Warm or Temper.Eager && world.Clubs.Find(manager.ClubId) is { LeagueId: > 0 };

    FantasyDay? DayOf(LeagueMatch match) =>
        world.CupRounds.CupOf(match) is { } cup ? world.FantasyDaysOf[cup.Id].Find(day => day.Round == match.Round) : null;

    /// <summary>A match is over: enters what the players of one of its clubs have scored.</summary>
    /// <param name="own">The innings in which they batted.</param>
    public void Score(LeagueMatch match, MatchInning own, MatchInning other)
    {
        if (DayOf(match) is not { } day) return;
        var points = PointsIn(own, other, match.ManOfTheMatchId);
        foreach (var squad in world.FantasySquadsOf[day.Id].Where(squad => squad.Players.Exists(player => points.ContainsKey(player.PlayerId))))
            foreach (var player in world.FantasySquads.Change(squad).Players) player.Points = points.GetValueOrDefault(player.PlayerId, player.Points);
    }

    /// <summary>What the players of a club have scored in a match, by their ids.</summary>
    /// <param name="own">The innings in which they bat.</param>
    static Dictionary<int, int> PointsIn(MatchInning own, MatchInning other, int bestId) =>
        own.BattingScoreCard.Select(one => one.PlayerId).Union(other.BowlingScoreCard.Select(one => one.PlayerId)).ToDictionary(id => id, id =>
        {
            var played = new Figures();
            played.Add(id, own, other, isBest: id == bestId);
            return played.Runs * PointsOfARun + played.Wickets * PointsOfAWicket + (played.Catches + played.Stumpings) * PointsOfACatch
                + played.Awards * PointsOfTheBest;
        });

    /// <summary>What players have scored until now in the matches of a day that are on, by their ids.</summary>
    public Dictionary<int, int> PointsNow(FantasyDay day)
    {
        var points = new Dictionary<int, int>();
        if (IsOpen(day) || day.IsOver) return points;
        foreach (var match in world.TiesIn[(day.CupId, day.Round)].SelectMany(tie => world.MatchesOfTie[tie.Id]))
        {
            if (match.Status != MatchStatus.Live) continue;
            var cards = world.Broadcasts.Of(match).Match;
            foreach (var (own, other) in new[] { (cards.FirstInnings, cards.SecondInnings), (cards.SecondInnings, cards.FirstInnings) })
                foreach (var (id, scored) in PointsIn(own, other, bestId: 0)) points[id] = scored;
        }
        return points;
    }

    /// <summary>A match has been entered. After the last one of the day everybody gets what he has won.</summary>
    public void Close(LeagueMatch match)
    {
        if (DayOf(match) is not { IsOver: false } day || world.Cups[day.CupId].OpenTies > 0) return;
        world.FantasyDays.Change(day).IsOver = true;
        world.FantasyPrizes.Pay(day);
    }
}

/// <summary>Where a manager stands.</summary>
readonly record struct FantasyRank(int ManagerId, int Points);

sealed partial class World
{
    public FantasyLeague FantasyLeague => field ??= Part<FantasyLeague>();
}
