namespace Vantrel.Server;

/// <summary>
/// Lets all managers take part in the world cup. For each match day, they choose an eleven from all clubs that play,
/// and score points for what these players do.
/// </summary>
sealed class FantasyLeague(World world)
{
    const int MaxBatsmen = ClubRules.FantasyBatsmen;
    const int MaxBowlers = ClubRules.FantasyBowlers;

    /// <summary>The points for a run, a wicket, a catch or stumping, and for the player of the match.</summary>
    public const int PointsPerRun = 1;
    public const int PointsPerWicket = 20;
    public const int PointsPerCatch = 8;
    public const int PointsPerAward = 25;

    /// <summary>The number of batsmen in the list of the best players, which is also the number of bowlers.</summary>
    const int BestPerRole = 30;

    /// <summary>
    /// When choosing elevens, computer managers overrate each player's stars by a random fraction, up to this one.
    /// </summary>
    const float MaxOverrating = .6f;

    /// <summary>The world cup that is being played or was played last. Null before the first draw.</summary>
    public Cup? Cup => world.CupsOf[(WorldCup.Kind, 0)].FindLast(cup => !cup.IsOpen);

    public Cup NextCup => world.CupRounds.NextCupOf(world.MatchKinds.Find<WorldCup>());

    /// <summary>The match days of the cup that have been planned so far, earliest first.</summary>
    public List<FantasyDay> Days => Cup is { } cup ? world.FantasyDaysOf[cup.Id] : [];

    /// <summary>Whether this cup still has a match day that hasn't begun.</summary>
    public bool HasMoreDays
    {
        get
        {
            if (Cup is not { IsOver: false } cup)
                return false;
            var final = Days.Find(day => day.Round == cup.Rounds - 1);
            return final == null || IsOpen(final);
        }
    }

    public string NameOf(FantasyDay day) => NameOf(world.Cups[day.CupId], day.Round);

    /// <summary>The name of a match day, such as "Match day 2" or "Semi-finals".</summary>
    public string NameOf(Cup cup, int round)
    {
        if (world.CupRounds.KindOf(cup).IsGroupRound(round))
            return $"Match day {round + 1}";
        string name = Format.Capitalized(world.CupRounds.NameOf(cup, round));
        bool isFinal = round >= cup.Rounds - 1;
        return isFinal ? name : $"{name}s";
    }

    public bool IsOpen(FantasyDay day) => world.Now < day.StartsAt;

    /// <summary>The clubs that play on a match day, from which managers can choose players.</summary>
    public List<Club> ClubsOf(FantasyDay day) =>
        [
            .. world
                .TiesIn[(day.CupId, day.Round)]
                .SelectMany(tie => new[] { tie.HomeId, tie.AwayId })
                .Select(entryId => world.Clubs[world.CupEntries[entryId].ClubId]),
        ];

    public static bool IsBatsman(Cricketer player) => Squads.RoleOf(player) != Role.Bowler;

    public static float StarsOf(Cricketer player) =>
        IsBatsman(player) ? Ratings.Batting(player) : Ratings.Bowling(player);

    /// <summary>The players who can play for a club: batsmen first, then bowlers, each with the best first.</summary>
    public List<Cricketer> PlayersOf(Club club) =>
        [.. world.EligiblePlayersOf(club).OrderByDescending(IsBatsman).ThenByDescending(StarsOf)];

    /// <summary>The batsmen and bowlers with the most stars, from all clubs that play on a match day.</summary>
    public List<Cricketer> BestOf(FantasyDay day)
    {
        var bestFirst = ClubsOf(day).SelectMany(PlayersOf).OrderByDescending(StarsOf).ToList();
        var batsmen = bestFirst.Where(IsBatsman).Take(BestPerRole);
        var bowlers = bestFirst.Where(player => !IsBatsman(player)).Take(BestPerRole);
        return [.. batsmen, .. bowlers];
    }

    public FantasySquad? SquadOf(Manager manager, FantasyDay day) =>
        world.FantasySquadsOf[day.Id].Find(squad => squad.ManagerId == manager.Id);

    /// <summary>
    /// The urgent task for a manager who chose an eleven earlier in this cup, but has none for the next match day yet.
    /// Otherwise null.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var days = Days;
        // match days are added round by round, so only the last one can still be open
        if (days.Count == 0 || !IsOpen(days[^1]))
            return null;
        var nextDay = days[^1];
        if (HasEleven(nextDay) || !days.Exists(HasEleven))
            return null;
        return new()
        {
            Type = "FANTASY_ELEVEN",
            Title = "Choose your fantasy eleven",
            IconPath = "LevelUp/players",
            PageName = PageNames.FantasyLeague,
            TimeLeft = world.Clock.SecondsTo(nextDay.StartsAt),
        };

        bool HasEleven(FantasyDay day) => SquadOf(manager, day) is { Players.Count: > 0 };
    }

    /// <summary>The manager's latest eleven before a match day in the same cup, or null if there is none.</summary>
    FantasySquad? LastElevenBefore(FantasyDay day, Manager manager) =>
        world
            .FantasyDaysOf[day.CupId]
            .Where(earlier => earlier.Round < day.Round)
            .Select(earlier => SquadOf(manager, earlier))
            .LastOrDefault(squad => squad is { Players.Count: > 0 });

    /// <summary>
    /// The players from the manager's latest eleven who can be chosen again, because their clubs play on this match
    /// day.
    /// </summary>
    public List<Cricketer> PlayersFromLastEleven(Manager manager, FantasyDay day)
    {
        var lastEleven = LastElevenBefore(day, manager);
        if (lastEleven == null)
            return [];
        return [.. ClubsOf(day).SelectMany(PlayersOf).Where(WasChosen)];

        bool WasChosen(Cricketer player) =>
            lastEleven.Players.Exists(pick => pick.PlayerId == player.Id && pick.IsBatsman == IsBatsman(player));
    }

    /// <summary>Returns the manager's eleven for editing, and creates it if there is none yet.</summary>
    /// <exception cref="Refusal">The match day has begun.</exception>
    public FantasySquad EditSquadOf(Manager manager, FantasyDay day)
    {
        if (!IsOpen(day))
            throw new Refusal("This match day has begun. Choose an eleven for the next one!");
        return SquadOf(manager, day) is { } squad
            ? world.FantasySquads.Edit(squad)
            : world.FantasySquads.Add(new() { DayId = day.Id, ManagerId = manager.Id });
    }

    /// <param name="playerIds">In the order in which they are shown.</param>
    public void ChoosePlayers(Manager manager, FantasyDay day, IEnumerable<int> playerIds)
    {
        var players = FindPlayers(manager, day, playerIds);
        CheckRoles(players);
        var squad = EditSquadOf(manager, day);
        // the captain of the latest eleven stays captain
        if (squad.CaptainId == 0)
            squad.CaptainId = LastElevenBefore(day, manager)?.CaptainId ?? 0;
        SetPlayers(squad, players);
    }

    /// <exception cref="Refusal">One of the players' clubs isn't playing on this match day.</exception>
    List<Cricketer> FindPlayers(Manager manager, FantasyDay day, IEnumerable<int> playerIds)
    {
        var clubIds = ClubsOf(day).Select(club => club.Id).ToHashSet();
        var players = new List<Cricketer>();
        foreach (int id in playerIds.Distinct())
        {
            var player = world.Cricketers.Find(id);
            if (player == null || !clubIds.Contains(player.ClubId))
                throw new Refusal($"{NameOf(id)} isn't playing on this match day. Choose somebody else!");
            players.Add(player);
        }
        return players;

        // the player may have left the game since being chosen
        string NameOf(int id) =>
            world.Cricketers.Find(id)?.Name
            ?? SquadOf(manager, day)?.Players.Find(pick => pick.PlayerId == id)?.Name
            ?? "One of these players";
    }

    /// <exception cref="Refusal">There are too many batsmen or bowlers for an eleven.</exception>
    static void CheckRoles(List<Cricketer> players)
    {
        int batsmen = players.Count(IsBatsman);
        int bowlers = players.Count - batsmen;
        if (players.Count > MaxBatsmen + MaxBowlers)
            throw new Refusal(Refusals.TooMany(MaxBatsmen + MaxBowlers, "players"));
        if (batsmen > MaxBatsmen)
            throw new Refusal(Refusals.TooMany(MaxBatsmen, "batsmen"));
        if (bowlers > MaxBowlers)
            throw new Refusal(Refusals.TooMany(MaxBowlers, "bowlers"));
    }

    /// <summary>
    /// Sets the players of an eleven. If its captain isn't among them, the player with the most stars becomes captain.
    /// </summary>
    static void SetPlayers(FantasySquad squad, List<Cricketer> players)
    {
        squad.Players = players.ConvertAll(player => new FantasyPick
        {
            PlayerId = player.Id,
            Name = player.Name,
            IsBatsman = IsBatsman(player),
        });
        if (!players.Exists(player => player.Id == squad.CaptainId))
            squad.CaptainId = players.MaxBy(StarsOf)?.Id ?? 0;
    }

    public void AppointCaptain(Manager manager, FantasyDay day, int playerId)
    {
        var squad = EditSquadOf(manager, day);
        if (!squad.Players.Exists(player => player.PlayerId == playerId))
            throw new Refusal(Refusals.NoFantasySquad);
        squad.CaptainId = playerId;
    }

    /// <summary>All managers who have chosen players for a match day, best first.</summary>
    public List<FantasyRank> RankSquads(FantasyDay day) => Rank(day, squad => squad.Players.Count > 0);

    /// <summary>
    /// The managers in a group, best first. Until the match day begins, those who haven't chosen players yet are
    /// included.
    /// </summary>
    public List<FantasyRank> RankSquads(FantasyDay day, int inGroup) =>
        Rank(day, squad => squad.Group == inGroup && (squad.Players.Count > 0 || IsOpen(day)));

    List<FantasyRank> Rank(FantasyDay day, Predicate<FantasySquad> isIncluded)
    {
        var livePoints = LivePointsOf(day);
        return Sort(
            world
                .FantasySquadsOf[day.Id]
                .FindAll(isIncluded)
                .Select(squad => new FantasyRank(squad.ManagerId, squad.PointsWith(livePoints)))
        );
    }

    /// <summary>The manager's place in a ranking, such as "3rd of 20", or empty if they aren't in it.</summary>
    public static string FormatRank(List<FantasyRank> ranking, int managerId)
    {
        int index = ranking.FindIndex(row => row.ManagerId == managerId);
        return index < 0 ? "" : $"{Ordinal.Of(index + 1)} of {ranking.Count}";
    }

    /// <summary>The overall ranking for all match days of a cup.</summary>
    public List<FantasyRank> RankSquads(Cup cup)
    {
        var totals = new Dictionary<int, int>();
        foreach (var day in world.FantasyDaysOf[cup.Id].Where(day => !IsOpen(day)))
        {
            var livePoints = LivePointsOf(day);
            foreach (var squad in world.FantasySquadsOf[day.Id].Where(squad => squad.Players.Count > 0))
                totals[squad.ManagerId] = totals.GetValueOrDefault(squad.ManagerId) + squad.PointsWith(livePoints);
        }
        return Sort(totals.Select(total => new FantasyRank(total.Key, total.Value)));
    }

    static List<FantasyRank> Sort(IEnumerable<FantasyRank> rows) =>
        [.. rows.OrderByDescending(row => row.Points).ThenBy(row => row.ManagerId)];

    /// <summary>
    /// Called when a round of the world cup has been planned. Opens its match day, so that managers can choose their
    /// elevens.
    /// </summary>
    public void OpenMatchDay(Cup cup)
    {
        var ties = world.TiesIn[(cup.Id, cup.Round)];
        var day = world.FantasyDays.Add(
            new()
            {
                CupId = cup.Id,
                Round = cup.Round,
                StartsAt = ties.Min(tie => tie.StartsAt),
            }
        );
        if (cup.Round == 0)
            Begin(cup);
        LetComputersChoose(day);
    }

    /// <summary>
    /// Called when a cup begins. Notifies managers who took part last time, deletes their old elevens, and introduces
    /// the fantasy league to managers who don't know it yet.
    /// </summary>
    void Begin(Cup cup)
    {
        var earlierDays = world.FantasyDays.Where(day => day.CupId != cup.Id).ToList();
        var earlierSquads = earlierDays.SelectMany(day => world.FantasySquadsOf[day.Id]).ToList();
        foreach (int managerId in earlierSquads.Select(squad => squad.ManagerId).Distinct())
            world.Notices.Add(
                world.Managers[managerId],
                "A new world cup is starting. Choose your eleven for its first match day!",
                PageNames.FantasyLeague
            );
        earlierSquads.ForEach(world.FantasySquads.Remove);
        earlierDays.ForEach(world.FantasyDays.Remove);
        foreach (var manager in world.Managers.Where(IsIntroducedTo).ToList())
            world.Popups.IntroduceFeature(manager, PopupKind.FantasyLeague);
    }

    /// <summary>
    /// Newcomers have enough to do without the league, so it is only introduced to managers who have unlocked
    /// tournaments.
    /// </summary>
    public static bool IsIntroducedTo(Manager manager) =>
        !manager.IsComputer && Reputations.HasUnlocked(manager, Feature.Tournaments);

    /// <summary>
    /// Chooses elevens for computer managers with a warm or an eager personality. They go by the players' stars, but
    /// each manager rates them a little differently.
    /// </summary>
    void LetComputersChoose(FantasyDay day)
    {
        // only the best eleven of each club are likely to play
        var candidates = ClubsOf(day).SelectMany(club => TakeEleven(CandidatesFrom(club))).ToList();
        foreach (var manager in world.Managers.Where(IsTakingPart).ToList())
        {
            var bestFirst = candidates
                .OrderByDescending(candidate => candidate.Stars * (1 + MaxOverrating * world.Dice.NextSingle()))
                .ToList();
            var fantasySquad = world.FantasySquads.Add(
                new()
                {
                    DayId = day.Id,
                    ManagerId = manager.Id,
                    CaptainId = bestFirst[0].Player.Id,
                }
            );
            SetPlayers(fantasySquad, [.. TakeEleven(bestFirst).Select(candidate => candidate.Player)]);
        }
    }

    /// <summary>A player whom computer managers can choose. His role and stars are only worked out once.</summary>
    readonly record struct Candidate(Cricketer Player, bool IsBatsman, float Stars);

    /// <summary>The players of a club, the best batsmen and the best bowlers first.</summary>
    List<Candidate> CandidatesFrom(Club club) =>
        PlayersOf(club).ConvertAll(player => new Candidate(player, IsBatsman(player), StarsOf(player)));

    /// <summary>Takes as many batsmen and bowlers from the top of a list as an eleven has.</summary>
    static IEnumerable<Candidate> TakeEleven(List<Candidate> bestFirst)
    {
        var batsmen = bestFirst.Where(candidate => candidate.IsBatsman).Take(MaxBatsmen);
        var bowlers = bestFirst.Where(candidate => !candidate.IsBatsman).Take(MaxBowlers);
        return batsmen.Concat(bowlers);
    }

    /// <summary>Whether a computer manager chooses elevens.</summary>
    bool IsTakingPart(Manager manager) =>
        manager.IsComputer
        && Personalities.Of(manager) is Personality.Warm or Personality.Eager
        && world.Clubs.Find(manager.ClubId) is { LeagueId: > 0 };

    FantasyDay? DayOf(ClubMatch match)
    {
        var cup = world.CupRounds.CupOf(match);
        return cup == null ? null : world.FantasyDaysOf[cup.Id].Find(day => day.Round == match.Round);
    }

    /// <summary>Stores the points that one club's players have scored in a finished match.</summary>
    /// <param name="own">The innings in which the club batted.</param>
    public void RecordPoints(ClubMatch match, MatchInnings own, MatchInnings other)
    {
        if (DayOf(match) is not { } day)
            return;
        var points = PointsIn(own, other, match.PlayerOfTheMatchId);
        foreach (var squad in world.FantasySquadsOf[day.Id])
        {
            bool hasPlayed = squad.Players.Exists(player => points.ContainsKey(player.PlayerId));
            if (!hasPlayed)
                continue;
            foreach (var player in world.FantasySquads.Edit(squad).Players)
                player.Points = points.GetValueOrDefault(player.PlayerId, player.Points);
        }
    }

    /// <summary>The points that the players of a club have scored in a match, by player ID.</summary>
    /// <param name="own">The innings in which the club bats.</param>
    static Dictionary<int, int> PointsIn(MatchInnings own, MatchInnings other, int playerOfTheMatchId)
    {
        var batsmenIds = own.BattingScoreCard.Select(batsman => batsman.PlayerId);
        var bowlerIds = other.BowlingScoreCard.Select(bowler => bowler.PlayerId);
        var points = new Dictionary<int, int>();
        foreach (int id in batsmenIds.Union(bowlerIds))
        {
            var figures = new Figures();
            figures.Add(id, own, other, isPlayerOfMatch: id == playerOfTheMatchId);
            points[id] = PointsFor(figures);
        }
        return points;
    }

    static int PointsFor(Figures figures) =>
        figures.Runs * PointsPerRun
        + figures.Wickets * PointsPerWicket
        + (figures.Catches + figures.Stumpings) * PointsPerCatch
        + figures.Awards * PointsPerAward;

    /// <summary>The points scored so far in those matches of a day that are in progress, by player ID.</summary>
    public Dictionary<int, int> LivePointsOf(FantasyDay day)
    {
        var points = new Dictionary<int, int>();
        if (IsOpen(day) || day.IsOver)
            return points;
        foreach (var match in world.TiesIn[(day.CupId, day.Round)].SelectMany(tie => world.MatchesOfTie[tie.Id]))
        {
            if (match.Status != MatchStatus.Live)
                continue;
            var playedSoFar = world.Broadcasts.GetCurrent(match).Match;
            AddPoints(playedSoFar.FirstInnings, playedSoFar.SecondInnings);
            AddPoints(playedSoFar.SecondInnings, playedSoFar.FirstInnings);
        }
        return points;

        void AddPoints(MatchInnings own, MatchInnings other)
        {
            // the player of the match isn't known yet
            foreach (var (playerId, scored) in PointsIn(own, other, playerOfTheMatchId: 0))
                points[playerId] = scored;
        }
    }

    /// <summary>
    /// Called when the result of a match has been recorded. Pays the prizes after the last match of the day.
    /// </summary>
    public void Close(ClubMatch match)
    {
        if (DayOf(match) is not { IsOver: false } day)
            return;
        bool isLastOfDay = world.Cups[day.CupId].OpenTies == 0;
        if (!isLastOfDay)
            return;
        world.FantasyDays.Edit(day).IsOver = true;
        world.FantasyPrizes.Pay(day);
    }
}

/// <summary>A row of a ranking.</summary>
readonly record struct FantasyRank(int ManagerId, int Points);

sealed partial class World
{
    public FantasyLeague FantasyLeague => field ??= Component<FantasyLeague>();
}
